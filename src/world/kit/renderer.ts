// The one way the game draws 3D, so that a toy has the same colours on the map and in its activity.

import { PCFShadowMap, SRGBColorSpace, WebGLRenderer } from 'three';
import { SoftShadeToneMapping } from './softShade';

/** Makes a renderer with an opaque canvas of its own; throws where the device offers no 3D. */
export function createRenderer(exposure = 1): WebGLRenderer {
  const canvas = document.createElement('canvas');
  const attributes: WebGLContextAttributes = {
    alpha: false,
    antialias: true,
    powerPreference: 'high-performance',
  };
  const context = canvas.getContext('webgl2', attributes);
  if (!context) throw new Error('This device offers no 3D renderer');
  const renderer = new WebGLRenderer({ canvas, context, ...attributes });
  // Checking shaders for errors makes the page wait for every one of them.
  renderer.debug.checkShaderErrors = import.meta.env.DEV;
  renderer.outputColorSpace = SRGBColorSpace;
  renderer.toneMapping = SoftShadeToneMapping;
  renderer.toneMappingExposure = exposure;
  renderer.shadowMap.enabled = true;
  renderer.shadowMap.type = PCFShadowMap;
  return renderer;
}
