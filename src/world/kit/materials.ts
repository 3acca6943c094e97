// The materials of low-poly models: plain, glowing or shining like metal.

import { type ColorRepresentation, MeshStandardMaterial } from 'three';

/** The material of all batched scenery: white, tinted by the colours that are painted into the vertices. */
export const vertexColorMaterial = new MeshStandardMaterial({
  color: 0xffffff,
  roughness: 0.85,
  vertexColors: true,
});

/** Hands out one plain material for each colour, which all parts of that colour share. */
export function plainMaterials(): (colour: number) => MeshStandardMaterial {
  const materials = new Map<number, MeshStandardMaterial>();
  return colour => {
    const known = materials.get(colour);
    if (known) return known;
    const material = new MeshStandardMaterial({ color: colour, roughness: 0.85 });
    materials.set(colour, material);
    return material;
  };
}

/** The part of a mesh kit that gives a colour its own material. */
interface SolidColours {
  solid(colour: number): MeshStandardMaterial;
}

/** Makes a colour of the kit glow, on every mesh of that colour that is built afterwards. */
export function glowMaterial(
  kit: SolidColours,
  colour: number,
  emissive: ColorRepresentation = colour,
  intensity = 0.6,
): MeshStandardMaterial {
  const material = kit.solid(colour);
  material.emissive.set(emissive);
  material.emissiveIntensity = intensity;
  return material;
}

/** Makes a colour of the kit shine like metal, on every mesh of that colour that is built afterwards. */
export function metalMaterial(
  kit: SolidColours,
  colour: number,
  metalness = 0.55,
  roughness = 0.38,
): MeshStandardMaterial {
  const material = kit.solid(colour);
  material.metalness = metalness;
  material.roughness = roughness;
  return material;
}
