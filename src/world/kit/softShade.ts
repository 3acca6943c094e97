// How light becomes colours on the screen: what lies in the shade stays bright and colourful, like toys on a sunny
// floor, and white things keep their shape. Even the gentlest of the library's own curves turns dark colours in the
// shade black.

import { CustomToneMapping, ShaderChunk } from 'three';

/** How much brighter the dark gets; what the sun shines on stays as it is. */
const LIFT = 0.5;
/** Makes up for the colour that brightening takes away. */
const COLOURFULNESS = 1.12;
/** Light brighter than this is squeezed into the range below white. */
const SHOULDER = 0.86;

const glsl = (number: number) => number.toFixed(3);

ShaderChunk.tonemapping_pars_fragment = ShaderChunk.tonemapping_pars_fragment.replace(
  'vec3 CustomToneMapping( vec3 color ) { return color; }',
  /* glsl */ `vec3 CustomToneMapping( vec3 color ) {
    color *= toneMappingExposure;
    float light = max(color.r, max(color.g, color.b));
    color *= ${glsl(1 + LIFT)} / (1.0 + ${glsl(LIFT)} * light);
    float grey = dot(color, vec3(0.2126, 0.7152, 0.0722));
    color = max(vec3(0.0), mix(vec3(grey), color, ${glsl(COLOURFULNESS)}));
    float over = max(color.r, max(color.g, color.b)) - ${glsl(SHOULDER)};
    if (over <= 0.0) return color;
    const float room = ${glsl(1 - SHOULDER)};
    return color * (1.0 - room * room / (over + room)) / (over + ${glsl(SHOULDER)});
  }`,
);

export const SoftShadeToneMapping = CustomToneMapping;
