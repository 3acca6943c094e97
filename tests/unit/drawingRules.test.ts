import { PerspectiveCamera, Vector3 } from 'three';
import { describe, expect, it, vi } from 'vitest';
import { Album } from '../../src/activities/drawingImmersive/album';
import { inkStroke } from '../../src/activities/drawingImmersive/ink';
import { drawingLayout } from '../../src/activities/drawingImmersive/layout';
import {
  DRAWING_PALETTE,
  fitStrokes,
  loadGallery,
  PAPER_ASPECT,
  type PaperPoint,
  type Stroke,
  sanitizeDrawing,
  sanitizeGallery,
  saveGallery,
  strokeTouches,
} from '../../src/activities/drawingImmersive/rules';
import { deviceStorage } from './deviceStorage';

const line = (count: number): PaperPoint[] =>
  Array.from({ length: count }, (_, i) => ({ x: i / count, y: 0.5 }));
const stroke = (count = 2, more: object = {}): Stroke => ({
  color: DRAWING_PALETTE[0],
  width: 0.028,
  points: line(count),
  ...more,
});

describe('what survives of a stored drawing', () => {
  it.each<[string, object, object | undefined]>([
    ['a foreign colour', { color: 0xffffff }, undefined],
    ['points that are no list', { points: 'none' }, undefined],
    [
      'a point off the paper',
      { points: [{ x: 1.001, y: 0 }, null, { x: 1, y: 0 }] },
      { points: [{ x: 1, y: 0 }] },
    ],
    [
      'only bad points',
      {
        points: [
          { x: '0', y: 0 },
          { x: Number.NaN, y: 0 },
        ],
      },
      undefined,
    ],
    ['a width too small', { width: 0.001 }, { width: 0.006 }],
    ['a width too large', { width: 1 }, { width: 0.08 }],
    ['a width stored as text', { width: '0.05' }, { width: 0.018 }],
    ['a known tool', { tool: 'star' }, { tool: 'star' }],
  ])('%s', (_, more, expected) => {
    const [survivor] = sanitizeDrawing([stroke(2, more)]);
    if (expected) expect(survivor).toMatchObject(expected);
    else expect(survivor).toBeUndefined();
  });

  it('leaves an unknown tool out and keeps the first 500 points', () => {
    const [survivor] = sanitizeDrawing([stroke(600, { tool: 'erase', extra: 1 })]);
    expect(Object.keys(survivor)).toEqual(['color', 'width', 'points']);
    expect(survivor.points).toHaveLength(500);
  });

  it('looks at the last hundred strokes and spends 6000 points from the oldest on', () => {
    const many = [...Array(50).fill(stroke()), ...Array(100).fill('bad')];
    expect(sanitizeDrawing(many)).toEqual([]);
    expect(sanitizeDrawing(Array(13).fill(stroke(500)))).toHaveLength(12);
    expect(sanitizeDrawing({ length: 3 })).toEqual([]);
  });
});

it('makes room on a full sheet by dropping the oldest paint, never the newest', () => {
  const full = [...Array(12).fill(stroke(500)), stroke(30, { color: DRAWING_PALETTE[3] })];
  const fitted = fitStrokes(full);
  expect(fitted).toHaveLength(12);
  expect(fitted.at(-1)).toBe(full.at(-1));
  expect(sanitizeDrawing(fitted)).toEqual(fitted);
  expect(fitStrokes(Array(101).fill(stroke()))).toHaveLength(100);
  expect(fitStrokes([])).toEqual([]);
});

it('reads a gallery field by field', () => {
  const { sheets, active } = sanitizeGallery({
    sheets: [
      { strokes: [stroke()], hung: 'yes' },
      { strokes: [], hung: true },
      { strokes: [stroke()], hung: true },
      7,
      {},
    ],
    active: 1.5,
  });
  expect(sheets.map(sheet => sheet.hung)).toEqual([false, false, true, false]);
  expect(active).toBe(0);
  expect(sanitizeGallery({ active: 3 }).active).toBe(3);
});

it('touches a stroke at its points and along its lines, measured in paper heights', () => {
  const dot = stroke(1);
  expect(strokeTouches(dot, { x: 0.05, y: 0.5 }, 0.065, PAPER_ASPECT)).toBe(false);
  expect(strokeTouches(dot, { x: 0, y: 0.55 }, 0.065, PAPER_ASPECT)).toBe(true);
  const far = stroke(2, {
    points: [
      { x: 0, y: 0 },
      { x: 1, y: 1 },
    ],
  });
  expect(strokeTouches(far, { x: 0.5, y: 0.55 }, 0.065, PAPER_ASPECT)).toBe(true);
  expect(strokeTouches(far, { x: 0.2, y: 0.8 }, 0.065, PAPER_ASPECT)).toBe(false);
});

describe('ink on the easel', () => {
  /** The canvas calls that paint a stroke, as [name, ...numbers]. */
  const inked = (painted: Stroke) => {
    const calls: [string, ...number[]][] = [];
    const canvas = { width: 1024, height: 768 };
    const call = (name: string) =>
      name === 'canvas' ? canvas : (...args: number[]) => calls.push([name, ...args]);
    const ink = new Proxy({}, { get: (_, name) => call(String(name)), set: () => true });
    inkStroke(ink as CanvasRenderingContext2D, painted);
    return (name: string) => calls.filter(([called]) => called === name).map(([, ...numbers]) => numbers);
  };

  it('is a dot for a touch, and stamps as large as the brush is wide', () => {
    expect(inked(stroke(1, { points: [{ x: 0.5, y: 0.5 }] }))('arc')[0].slice(0, 3)).toEqual([
      512, 384, 10.752,
    ]);
    const [[, tip]] = inked(stroke(1, { width: 0.012, tool: 'star' }))('lineTo');
    expect(384 - tip).toBeCloseTo(16.6, 1);
    expect(inked(stroke(3, { tool: 'unknown' }))('arc')).toHaveLength(6);
  });

  it('runs round through a circle of few points, and keeps a corner', () => {
    const around = (corners: number) =>
      Array.from({ length: corners }, (_, corner) => {
        const angle = (2 * Math.PI * corner) / corners;
        return { x: 0.5 + 0.3 * Math.cos(angle), y: 0.5 + 0.4 * Math.sin(angle) };
      });
    const middles = (points: PaperPoint[]) => {
      const line = points.map(({ x, y }) => [x * 1024, y * 768]);
      return inked(stroke(1, { points }))('bezierCurveTo')
        .map(([ax, ay, bx, by, x, y], index) => {
          const [fromX, fromY] = line[index];
          return Math.hypot((fromX + 3 * (ax + bx) + x) / 8 - 512, (fromY + 3 * (ay + by) + y) / 8 - 384);
        })
        .slice(1, -1);
    };
    const radius = 0.4 * 768;
    for (const distance of middles(around(12))) expect(distance / radius).toBeCloseTo(1, 2);
    for (const distance of middles(around(4))) expect(distance / radius).toBeCloseTo(Math.SQRT1_2, 2);
  });
});

describe('the stored sheets', () => {
  const records = deviceStorage();

  it('come back as they were saved', () => {
    const gallery = sanitizeGallery({
      sheets: [{}, { strokes: [stroke(3, { tool: 'dots' })], hung: true }],
      active: 1,
    });
    saveGallery(gallery);
    expect(loadGallery()).toEqual(gallery);
    expect(JSON.parse(records.get('quillmere-drawing-v1') ?? '')).toEqual(gallery.sheets[1].strokes);
  });

  it('take over the older single picture, but not after an unreadable gallery', () => {
    records.set('quillmere-drawing-v1', JSON.stringify([stroke(), stroke()]));
    const gallery = loadGallery();
    expect(gallery.sheets[0]).toMatchObject({ strokes: [{}, {}], hung: false });
    records.set('quillmere-art-gallery-v1', '');
    expect(loadGallery()).toEqual(gallery);
    records.set('quillmere-art-gallery-v1', '{broken');
    expect(loadGallery().sheets[0].strokes).toEqual([]);
  });

  it('take a picture down once nothing is left on it, and bring out clean ones in turn', () => {
    const album = new Album();
    for (const pictures of [1, 2]) {
      album.add(stroke());
      album.hang();
      expect(album.hungPictures).toBe(pictures);
      album.takeNextSheet();
      expect(album.active).toBe(pictures);
    }
    album.select(0);
    expect(album.clear()).toBe(true);
    expect(album.hungPictures).toBe(1);
    album.takeNextSheet();
    expect([album.active, album.undo(), album.clear()]).toEqual([0, false, false]);
    expect(new Album().sheets).toEqual(album.sheets);
  });

  it('are shown by the help in place of a picture that hangs', () => {
    const album = new Album();
    const advised = [0, 1, 2, 3].map(sheet => {
      album.select(sheet);
      const clean = album.advice;
      album.add(stroke());
      const painted = album.advice;
      album.hang();
      return [clean, painted, album.advice];
    });
    expect(advised.map(([, , hung]) => hung)).toEqual([1, 2, 3, 'paint']);
    for (const [clean, painted] of advised) expect([clean, painted]).toEqual(['paint', 'hang']);
    album.clear();
    album.add(stroke());
    album.select(1);
    expect(album.advice).toBe(3);
  });

  it('come out in turn to be hung when the child has painted all of them first', () => {
    const album = new Album();
    for (const sheet of [0, 1, 2, 3]) {
      album.select(sheet);
      album.add(stroke());
    }
    const hung = [3, 0, 1, 2].map(sheet => {
      expect(album.active).toBe(sheet);
      album.hang();
      album.takeNextSheet();
      return album.hungPictures;
    });
    expect([...hung, album.active]).toEqual([1, 2, 3, 4, 2]);
  });

  it('go back sixteen changes, a whole rubbing at a time', () => {
    const album = new Album();
    for (let count = 0; count < 20; count++) {
      album.remember();
      album.add(stroke(3, { width: 0.01 + count / 1000 }));
    }
    const before = album.sheet.strokes;
    album.remember();
    expect(album.erase({ x: 0.5, y: 0.9 })).toBe(false);
    expect(album.erase({ x: 0.5, y: 0.5 })).toBe(true);
    expect(album.painted).toBe(false);
    album.undo();
    expect(album.sheet.strokes).toEqual(before);
    while (album.undo());
    expect(album.sheet.strokes).toHaveLength(5);
  });

  it('stay in memory where the storage refuses', () => {
    vi.stubGlobal('localStorage', undefined);
    const album = new Album();
    album.add(stroke());
    album.persist();
    album.refresh();
    expect(album.painted).toBe(true);
    expect(new Album().sheets).toEqual(album.sheets);
  });
});

it.each([
  [320, 568],
  [360, 640],
  [360, 720],
  [360, 760],
  [390, 844],
  [360, 840],
  [768, 1024],
  [500, 500],
  [1000, 800],
  [1024, 768],
  [568, 320],
  [844, 390],
  [2560, 1080],
])('everything to press lies within a screen of %d × %d, and clear of the help button', (width, height) => {
  const { camera, frames, pots, tools, actions } = drawingLayout(width, height);
  const eye = new PerspectiveCamera(camera.fov, width / height, camera.near, camera.far);
  eye.position.set(...camera.position);
  eye.lookAt(new Vector3(...camera.target));
  eye.updateMatrixWorld();
  for (const place of [...frames, ...pots, ...tools, ...actions]) {
    const seen = new Vector3(...place).project(eye);
    const [x, y] = [((seen.x + 1) * width) / 2, ((1 - seen.y) * height) / 2];
    const where = `at ${Math.round(x)}, ${Math.round(y)}`;
    expect(Math.min(x, width - x, y, height - y), where).toBeGreaterThan(22);
    expect(x < width - 68 || y < height - 68, where).toBe(true);
  }
});
