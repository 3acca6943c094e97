// A sky game that keeps its state in fields of its own and answers each press itself. Its pieces stand where `places`
// says. docs/architecture.md tells how a sky game is built; the games that stand on this are on their way there.

import type { Answer } from '../../../activities/hand/answer';
import type { ActivityId } from '../../../core/activityIds';
import { counters } from '../../../core/counters';
import type { TextMap } from '../../../i18n';
import type { Point } from '../../../world/kit/drawn';
import type { Journey } from '../../rounds/Props';
import { mistaken, nextRound, type RoundRules, type RoundState } from '../../rounds/rules';
import { GAME_PLACES } from './gamePlaces';
import type { SkyModel } from './kit';
import type { PieceOptions, Pieces, SkyNode, StockOptions } from './Pieces';
import { pieceNumber, skyPiecePlacement } from './places';
import { SkyActivity } from './SkyActivity';

/** What happens when a piece is given to another: by its name, the part of its key before the number. */
type Takes = Readonly<Record<string, (number: number, tapped: boolean) => void>>;

export interface FieldOptions extends StockOptions {
  /** Parts of the stage, from the left and from the back, for what `places` leaves open. */
  spot?: readonly [x: number, z: number];
  /** Counts together with that of the piece's place. */
  scale?: number;
  tap?: () => void;
  takes?: Takes;
}

/** How many rounds the sticker takes; three unless named. */
const GOALS: Partial<Record<ActivityId, number>> = {
  'g-cotton-carousel': 2,
};
const ANYWHERE = [0, 0] as const;

const fieldRules = (id: ActivityId): RoundRules<RoundState> => ({
  goal: GOALS[id] ?? 3,
  begin: nextRound,
  step: state => state,
  undo: state => state,
  next: () => undefined,
  finished: () => false,
});

export abstract class FieldGame extends SkyActivity {
  constructor(id: ActivityId) {
    super(id, fieldRules(id), GAME_PLACES[id]!);
  }

  /** Sets the game's fields for a new round; `round` has been raised. */
  protected abstract begin(): void;
  /** One step back, or all of them: changes the game's fields. */
  protected abstract takeBack(): void;

  protected override undo(): void {
    this.takeBack();
    this.redraw();
  }

  protected override replay(): void {
    counters.replay();
    this.state = nextRound(this.state);
    this.begin();
    this.redraw();
  }

  /** `draw` tells it. */
  protected story(): TextMap {
    throw new Error('Told by draw');
  }

  protected override showNext(): void {}

  protected override get arriving(): boolean {
    return false;
  }

  protected override hint(text?: TextMap): void {
    this.state = mistaken(this.state);
    super.hint(text);
  }

  // Pieces

  protected piece(key: string, kind: SkyModel, options: FieldOptions = {}): SkyNode {
    return this.pieces.piece(key, kind, this.placed(key, options));
  }

  protected supply(key: string, kind: SkyModel, count: number, options: FieldOptions): void {
    this.pieces.supply(key, kind, count, this.placed(key, options));
  }

  private placed(key: string, options: FieldOptions): PieceOptions {
    const { spot = ANYWHERE, scale = 1, carry, takes, tap } = options;
    const { x, y, z, scale: size } = skyPiecePlacement(this.id, key, ...spot, scale, this.W, this.H);
    const means = carry || takes || tap ? key : undefined;
    const place = options.at ? {} : { stands: [x, y, z] as const };
    return { size, ...place, ...options, means };
  }

  protected mount(child: string, parent: string, at: Point, size: number): void {
    this.pieces.mount(child, parent, at, size);
  }

  protected link(...line: Parameters<Pieces['link']>): void {
    this.pieces.link(...line);
  }

  protected moveResult(key: string, to: Point, journey?: Journey): void {
    this.pieces.send(key, to, journey);
  }

  protected touch(key: string): void {
    this.pieces.touch(key);
  }

  // The child's moves

  protected override answer(name: string, place: string): Answer {
    return this.takerOf(name, place) && 'right';
  }

  protected override give(name: string, place: string, tapped: boolean): void {
    this.takerOf(name, place)?.(pieceNumber(name), tapped);
  }

  private takerOf(name: string, place: string) {
    const { takes } = (this.node(place)?.options as FieldOptions | undefined) ?? {};
    const kind = name.replace(/-\d+$/, '');
    return takes && Object.hasOwn(takes, kind) ? takes[kind] : undefined;
  }

  /** The next move: a piece to act on, and where it goes if it is carried. */
  protected guide(...keys: [first: string, second?: string]): void {
    this.guided = keys.filter(key => key !== undefined);
  }
}
