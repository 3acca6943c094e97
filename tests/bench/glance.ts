// Draws plain pictures and films of the games in Node. Everything has its place and colour, as the child sees it, but the
// light is simple, and shadows, glows and captions are missing. `npm run shots` takes real pictures.

import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import sharp from 'sharp';
import { type InstancedMesh, Matrix3, type Mesh, type Object3D, ShaderMaterial, Vector3 } from 'three';
import type { ActivityId } from '../../src/core/activityIds';
import { colourAt, type Paint } from './colourAt';
import { awaitMove, type Move, perform } from './helpPlayer';
import { type OpenGame, openGame } from './openGame';
import { BARE, type InkOf, Raster } from './Raster';
import { buttonsOver, type Size } from './standIns/page';

/** The picture is drawn this many times larger and then shrunk, for soft edges. */
const FINE = 2;
const REST_MS = 2500;
const SKY = 0xa8d4ee;
const SUN = new Vector3(-1, 1.8, 1).normalize();
const LIGHT = { shade: 0.62, sun: 0.5 };
/** A film has a picture for every sixth frame, which is every 0.2 s; `area` is its size in square pixels. */
const FILM = { every: 6, area: 60_000, columns: 5, gap: 4 };
/** How a child moves in a film: how many frames a thing is carried, and how long the second tap takes to come. */
const CHILD = { steps: 18, nextTapMs: 500 };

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
  writeFileSync(file, await picture(game));
  game.close();
}

/**
 * Plays a game by the help until it is won, and writes a sheet of small pictures for the time before each move, and one for
 * the end. With `taps`, two taps bring a thing to its place.
 */
export async function film(id: string, size: Size, folder: string, taps: boolean): Promise<void> {
  mkdirSync(folder, { recursive: true });
  const game = await openGame(id as ActivityId, size);
  const scale = Math.sqrt(FILM.area / (size.width * size.height));
  let frame = 0;
  let pictures: Promise<Buffer>[] = [];
  game.everyFrame = () => {
    if (frame++ % FILM.every === 0) pictures.push(picture(game, scale));
  };
  const sheets: Promise<unknown>[] = [];
  const cut = () => {
    sheets.push(writeSheet(pictures, join(folder, `${String(sheets.length).padStart(2, '0')}.png`)));
    pictures = [];
  };
  game.run(REST_MS);
  for (;;) {
    const move = awaitMove(game);
    if (game.wins > 0) break;
    cut();
    play(game, move, taps);
    game.run(REST_MS);
  }
  cut();
  await Promise.all(sheets);
  game.close();
}

function play(game: OpenGame, move: Move, taps: boolean): void {
  const { start, end, gesture } = move;
  if (!end || gesture !== 'drag') return perform(game, move);
  if (!taps) return game.drag([start, end], CHILD.steps);
  game.tap(start);
  game.run(CHILD.nextTapMs);
  game.tap(end);
}

async function writeSheet(pictures: readonly Promise<Buffer>[], file: string): Promise<void> {
  const { columns, gap } = FILM;
  const frames = await Promise.all(pictures);
  const { width, height } = await sharp(frames[0]).metadata();
  const rows = Math.ceil(frames.length / columns);
  const places = frames.map((input, i) => ({
    input,
    left: (i % columns) * (width + gap),
    top: Math.floor(i / columns) * (height + gap),
  }));
  const paper = {
    width: columns * (width + gap),
    height: rows * (height + gap),
    channels: 3,
    background: 'white',
  } as const;
  await sharp({ create: paper }).composite(places).png().toFile(file);
}

/** Draws the game as it is seen now, and the page's buttons over it. */
async function picture({ scene, size }: OpenGame, scale = 1): Promise<Buffer> {
  const { stage } = scene;
  const [width, height] = [size.width, size.height].map(side => FINE * Math.round(scale * side));
  const { inks } = stage.asDrawn(() => {
    stage.scene.updateMatrixWorld();
    stage.camera.updateMatrixWorld();
    const raster = new Raster(width, height, stage.camera, true);
    draw(stage.scene, raster, true);
    // The ring round the next thing lies over whatever is nearer.
    raster.depths.fill(Number.POSITIVE_INFINITY);
    draw(stage.scene, raster, false);
    return raster;
  });
  const pixels = Buffer.alloc(3 * width * height);
  for (const [i, ink] of inks.entries()) pixels.writeUIntBE(ink === BARE ? SKY : ink, 3 * i, 3);
  const buttons = buttonsOver(size).map(({ left, top, width }) => {
    const radius = width / 2;
    return `<circle cx="${left + radius}" cy="${top + radius}" r="${radius}" fill="white" fill-opacity="0.9"/>`;
  });
  const over = `<svg width="${width}" height="${height}" viewBox="0 0 ${size.width} ${size.height}">${buttons.join('')}</svg>`;
  const drawn = sharp(pixels, { raw: { width, height, channels: 3 } }).composite([
    { input: Buffer.from(over) },
  ]);
  return sharp(await drawn.png().toBuffer())
    .resize(width / FINE, height / FINE)
    .png()
    .toBuffer();
}

/** Draws either what nearer things hide, or what is seen through them. */
function draw(node: Object3D, raster: Raster, depthTest: boolean): void {
  if (!node.visible) return;
  const { isMesh, material, geometry } = node as Mesh;
  const look = [material].flat()[0];
  // The corners of a glow have an opacity of their own.
  const isGlow = () => look.transparent && geometry.attributes.color?.itemSize === 4;
  if (
    isMesh &&
    look.visible &&
    look.colorWrite &&
    look.depthTest === depthTest &&
    !(look instanceof ShaderMaterial) &&
    !isGlow()
  ) {
    const ink = inkOf(node as InstancedMesh, look as unknown as LitPaint);
    raster.draw(node as Mesh, look, ink, look.transparent ? look.opacity : 1);
  }
  for (const child of node.children) draw(child, raster, depthTest);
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
