import { BoxGeometry, Mesh, Quaternion, Vector3 } from 'three';
import { expect, it } from 'vitest';
import { ShownPoses } from '../../../src/activities/hand/ShownPoses';
import { testStage } from '../testStage';

it('a carried thing is drawn under the finger, and is back in its place after the frame', () => {
  const stage = testStage(800, 600);
  const thing = new Mesh(new BoxGeometry());
  const part = new Mesh(new BoxGeometry());
  stage.root.add(thing.add(part));
  thing.position.set(1, 2, 3);
  const pose = { position: new Vector3(7, 8, 9), quaternion: new Quaternion(), scale: new Vector3(1, 1, 1) };
  const carried = () => ({ name: 'thing', pose });
  new ShownPoses(
    stage,
    () => ({ object: thing }),
    () => 0,
    carried,
  );
  const place = () => new Vector3().setFromMatrixPosition(part.matrixWorld).toArray();
  const drawn: number[][] = [];
  stage.renderer.render = scene => {
    scene.updateMatrixWorld();
    drawn.push(place());
  };
  stage.render(16);
  expect(drawn).toEqual([[7, 8, 9]]);
  expect(place()).toEqual([1, 2, 3]);
});
