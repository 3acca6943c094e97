// Draws plain pictures of the games in Node, a second each. Everything has its place and colour, but the light is
// simple, and shadows, glows and captions are missing. `npm run shots` takes real pictures.

import sharp from 'sharp';
import { type InstancedMesh, Matrix3, type Mesh, type Object3D, ShaderMaterial, Vector3 } from 'three';
import type { ActivityId } from '../../src/core/activityIds';
import { colourAt, type Paint } from './colourAt';
import { awaitMove, perform } from './helpPlayer';
import { type OpenGame, openGame } from './openGame';
import { BARE, type InkOf, Raster } from './Raster';
import { buttonsOver, type Size } from './standIns/page';

/** The picture is drawn this many times larger and then shrunk, for soft edges. */
const FINE = 2;
const REST_MS = 2500;
const SKY = 0xa8d4ee;
const SUN = new Vector3(-1, 1.8, 1).normalize();
const LIGHT = { shade: 0.62, sun: 0.5 };
/** Transparent surfaces with less opacity than this are left out. */
const VEIL = 0.8;

/** Plays `moves` moves by the help, or until the game is won, and writes a picture of it. */
export async function glance(id: string, moves: number, size: Size, file: string): Promise<void> {
  const game = await openGame(id as ActivityId, size);
  for (let i = 0; i < moves; i++) {
    const move = awaitMove(game);
    // The game may have been won while it showed no move: then the next one would begin a new round.
    if (game.wins > 0) break;
    perform(game, move);
    game.run(REST_MS);
  }
  game.run(REST_MS);
  await paint(game, file);
  game.close();
}

async function paint({ scene, size }: OpenGame, file: string): Promise<void> {
  const { stage } = scene;
  const [width, height] = [FINE * size.width, FINE * size.height];
  stage.scene.updateMatrixWorld();
  stage.camera.updateMatrixWorld();
  const raster = new Raster(width, height, stage.camera, true);
  draw(stage.scene, raster);
  const pixels = Buffer.alloc(3 * width * height);
  for (const [i, ink] of raster.inks.entries()) pixels.writeUIntBE(ink === BARE ? SKY : ink, 3 * i, 3);
  const buttons = buttonsOver(size).map(({ left, top, width }) => {
    const radius = width / 2;
    return `<circle cx="${left + radius}" cy="${top + radius}" r="${radius}" fill="white" fill-opacity="0.9"/>`;
  });
  const over = `<svg width="${width}" height="${height}"><g transform="scale(${FINE})">${buttons.join('')}</g></svg>`;
  const drawn = sharp(pixels, { raw: { width, height, channels: 3 } }).composite([
    { input: Buffer.from(over) },
  ]);
  await sharp(await drawn.png().toBuffer())
    .resize(size.width, size.height)
    .toFile(file);
}

function draw(node: Object3D, raster: Raster): void {
  if (!node.visible) return;
  const { isMesh, material, geometry } = node as Mesh;
  const look = [material].flat()[0];
  // The corners of a glow have an opacity of their own.
  const isFaint = () =>
    look.transparent && (look.opacity < VEIL || geometry.attributes.color?.itemSize === 4);
  if (isMesh && look.visible && !(look instanceof ShaderMaterial) && !isFaint())
    raster.draw(node as Mesh, look, inkOf(node as InstancedMesh, look as unknown as LitPaint));
  for (const child of node.children) draw(child, raster);
}

interface LitPaint extends Paint {
  type: string;
}

const normal = new Vector3();

function inkOf(mesh: InstancedMesh, paint: LitPaint): InkOf {
  const { normal: normals } = mesh.geometry.attributes;
  const turn = new Matrix3().getNormalMatrix(mesh.matrixWorld);
  const isLit = normals && paint.type !== 'MeshBasicMaterial';
  return (corner, instance) => {
    const colour = colourAt(mesh, paint, corner, instance);
    if (isLit) {
      normal.fromBufferAttribute(normals, corner).applyMatrix3(turn).normalize();
      colour.multiplyScalar(LIGHT.shade + LIGHT.sun * Math.max(0, normal.dot(SUN)));
    }
    return colour.getHex();
  };
}
