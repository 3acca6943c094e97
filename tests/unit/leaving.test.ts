import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { BaseActivity } from '../../src/activities/BaseActivity';
import { Bubbles } from '../../src/activities/bubblesImmersiveScene';
import { Fireflies } from '../../src/activities/Fireflies';
import { IceCream } from '../../src/activities/iceCreamImmersiveScene';
import { Memory } from '../../src/activities/Memory';
import { settings } from '../../src/core/settings';
import { ScaleSpa } from '../../src/islands/packs/fantasy/games/ScaleSpa';
import { MakerActivity } from '../../src/islands/packs/makers/MakerActivity';
import { type MakerKind, newMakerState } from '../../src/islands/packs/makers/rules';
import { BalloonPost } from '../../src/islands/packs/sky/games/BalloonPost';
import { SweetExpress } from '../../src/islands/packs/sky/games/SweetExpress';
import { WeatherKitchen } from '../../src/islands/packs/sky/games/WeatherKitchen';
import { ElephantBath } from '../../src/islands/packs/wildlife/jungle/ElephantBath';
import { MonkeyBridges } from '../../src/islands/packs/wildlife/jungle/MonkeyBridges';
import { RiverFerry } from '../../src/islands/packs/wildlife/jungle/RiverFerry';
import { ToucanPicnic } from '../../src/islands/packs/wildlife/jungle/ToucanPicnic';
import { CoralCare } from '../../src/islands/underwater/CoralCare';
import { OctopusOrchestra } from '../../src/islands/underwater/OctopusOrchestra';
import { PearlWorkshop } from '../../src/islands/underwater/PearlWorkshop';
import { TurtleTideways } from '../../src/islands/underwater/TurtleTideways';

vi.mock('phaser', () => ({
  Scene: class {
    sys: unknown;
    constructor(key: string) {
      this.sys = { settings: { key } };
    }
  },
}));

type Fields = Record<string, unknown>;

/** The game with some fields changed, and some of its state. */
function at(Game: new () => BaseActivity, state: Fields, fields: Fields = {}): BaseActivity {
  const game = new Game() as BaseActivity & { state?: object };
  return Object.assign(game, fields, game.state && { state: { ...game.state, ...state } });
}

const maker = (kind: MakerKind, done: boolean) =>
  Object.assign(new MakerActivity(kind), { state: { ...newMakerState(kind), done } });

const none = {};
const palace = (phase: string, matched: readonly number[]) => ({
  palace: { phase, round: { deck: [0, 1, 0, 1], matched, faceUp: [] }, pairs: 2, moving: [] },
});
const lanterns = (last: boolean) => ({ lanterns: { pattern: [0, 1], lit: [true, last] } });
const friends = (last: boolean) => ({ friends: [{ home: true }, { home: last }] });
const served = (ordersServed: number) => ({ model: { ordersServed, accepted: true, recipe: {} } });
/** With so many stars already, and the reward of this round on its way. */
const awarded = (earned: number, game: BaseActivity) => {
  const rounds = game as unknown as { earned: number; rewardRound(): void };
  rounds.earned = earned;
  rounds.rewardRound();
  return game;
};

beforeEach(() => {
  vi.stubGlobal('window', new EventTarget());
  vi.stubGlobal('CustomEvent', class extends Event {});
  settings.stickers = [];
});

describe('a child who leaves during the last show has won, and one who leaves before it has not', () => {
  it.each<[id: string, last: BaseActivity, before: BaseActivity]>([
    ['bubbles', at(Bubbles, none, friends(true)), at(Bubbles, none, friends(false))],
    [
      'memory',
      at(Memory, none, palace('swimming', [0, 2, 1, 3])),
      at(Memory, none, palace('swimming', [0, 2])),
    ],
    ['fireflies', at(Fireflies, none, lanterns(true)), at(Fireflies, none, lanterns(false))],
    ['icecream', at(IceCream, none, served(3)), at(IceCream, none, served(2))],
    ['g-underwater-coral', at(CoralCare, { phase: 'welcome' }), at(CoralCare, none)],
    ['g-underwater-orchestra', at(OctopusOrchestra, { ensemble: 3 }), at(OctopusOrchestra, { ensemble: 2 })],
    ['g-underwater-pearls', at(PearlWorkshop, { phase: 'swim' }), at(PearlWorkshop, { phase: 'done' })],
    [
      'g-underwater-tides',
      at(TurtleTideways, { phase: 'swim' }),
      at(TurtleTideways, { phase: 'swim', stopAt: 1 }),
    ],
    ['g-jungle-spa', at(ElephantBath, { celebrating: true }), at(ElephantBath, none)],
    [
      'g-jungle-bridges',
      at(MonkeyBridges, { phase: 'cross', stop: 3 }),
      at(MonkeyBridges, { phase: 'cross', stop: 1 }),
    ],
    [
      'g-jungle-ferry',
      at(RiverFerry, { phase: 'travel', route: 1 }),
      at(RiverFerry, { phase: 'travel', route: 0 }),
    ],
    [
      'g-jungle-picnic',
      at(ToucanPicnic, { served: [true, false, true], eating: 1 }),
      at(ToucanPicnic, { served: [true, false, false], eating: 1 }),
    ],
    ['g-cotton-train', awarded(2, new SweetExpress()), awarded(1, new SweetExpress())],
    [
      'g-cloud-balloon',
      at(BalloonPost, none, { earned: 2, flying: true }),
      at(BalloonPost, none, { earned: 2 }),
    ],
    [
      'g-cloud-weather',
      at(WeatherKitchen, none, { earned: 2, delivered: true }),
      at(WeatherKitchen, none, { earned: 1, delivered: true }),
    ],
    ['g-dragon-spa', awarded(0, new ScaleSpa()), new ScaleSpa()],
    ['g-gears', maker('gears', true), maker('gears', false)],
  ])('%s', (id, last, before) => {
    before.leave();
    expect(settings.stickers).toEqual([]);
    last.leave();
    expect(settings.stickers).toEqual([id]);
  });

  it('gets it at the next opening where the game keeps the work', () => {
    maker('boat', true).leave();
    expect(settings.stickers).toEqual([]);
  });
});
