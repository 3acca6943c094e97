// The map must look as its sheet says, from afar and at each of its places.

import { expect, it } from 'vitest';
import { flatPicture } from '../flatPicture';
import { OpenMap } from '../openMap';
import { Sheet } from '../Sheet';

const SCREEN = { width: 1280, height: 720 };
const LOOK_MS = 500;

it('sea', async () => {
  const sea = await OpenMap.open(SCREEN);
  const sheet = new Sheet('sea', ['sea', ...sea.places]);
  const pictureOf = () => {
    sea.run(LOOK_MS);
    return flatPicture(sea.map.scene, sea.map.camera, SCREEN);
  };
  try {
    sea.rest();
    const looks = [{ id: 'sea', pictures: [pictureOf()] }];
    for (const id of sea.places) {
      sea.visit(id);
      looks.push({ id, pictures: [pictureOf()] });
      sea.leave();
    }
    for (const { id, pictures } of looks) {
      const different = await sheet
        .check(id, { played: '', pictures })
        .catch((error: Error) => error.message);
      expect.soft(different).toBeUndefined();
    }
  } finally {
    sea.close();
  }
});
