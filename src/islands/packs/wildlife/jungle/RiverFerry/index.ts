// A raft that carries friends down the river: the child seats those who are awake, steers for the clear branch, and
// rings the bell.

import { MathUtils } from 'three';
import type { ScreenPoint } from '../../../../../activities/ActivityStage';
import type { CarryPose } from '../../../../../activities/kits/carry';
import { translations } from '../../../../../i18n';
import { type ControlWords, LONG_AGO, numberIn } from '../../../../habitat/OldHabitatScene';
import { WildlifeActivity } from '../../OldWildlifeActivity';
import { FerryDiorama } from './diorama';
import {
  advanceFerry,
  BRANCHES,
  blockedRoute,
  boardFriend,
  chooseRoute,
  type FerryState,
  FRIENDS,
  ferryFamilies,
  ferryHint,
  launchFerry,
  newFerryState,
  reachesJetty,
  SEATS,
  unseatFriend,
} from './rules';

export { riverRoute } from './route';

/** A diameter in layout pixels. */
const SEAT_REACH = 72;
/** So far the finger slides, in layout pixels, until the tiller is all the way over. */
const TILLER_REACH = 80;
const NOBODY = -1;

export class RiverFerry extends WildlifeActivity {
  protected readonly controlWords: ControlWords = new Map([
    ['tiller', [translations('islands.packs.wildlife.jungle.RiverFerry.19903429a21a'), 'slide']],
    ['launch', [translations('islands.packs.wildlife.jungle.RiverFerry.4420ee2635ea')]],
    ['route', [translations('islands.packs.wildlife.jungle.RiverFerry.35abc277f367')]],
    ['again', [translations('islands.packs.wildlife.jungle.RiverFerry.71a75916cc92'), 'again']],
  ]);
  protected override readonly goal = translations('islands.packs.wildlife.jungle.RiverFerry.964734fbc4c6');
  private state = newFerryState();
  private art!: FerryDiorama;
  /** The friend that a tap has chosen, until the next one says which seat. */
  private selected = NOBODY;
  /** Where the finger took hold of the tiller. */
  private tillerStart = 0;
  private rung = LONG_AGO;
  private steered = LONG_AGO;

  constructor() {
    super('g-jungle-ferry');
  }

  protected build(): void {
    const { stage } = this;
    const kit = this.enter('ferry');
    this.art = new FerryDiorama(stage.root, kit);
    this.draw();
    this.addControls();
    this.guide();
  }

  private addControls(): void {
    const { raft, friends, signs, bell, again } = this.art;
    const boarding = () => this.state.phase === 'board';
    const steering = () => boarding() || this.state.phase === 'wait';
    for (const seat of SEATS) this.addControl(`seat-${seat}`, raft.seats[seat], boarding);
    for (const friend of FRIENDS) {
      const ashore = () => boarding() && !this.state.seats.includes(friend);
      this.addControl(`friend-${friend}`, friends[friend].monkey, ashore, 56);
    }
    this.addControl('tiller', raft.tiller, steering, 58);
    this.addControl('launch', bell, boarding, 56);
    for (const branch of BRANCHES) this.addControl(`route-${branch}`, signs[branch], steering, 56);
    this.addControl('again', again, () => this.state.phase === 'done');
  }

  // The finger

  protected down(id: string, point: ScreenPoint): void {
    if (id.startsWith('friend')) this.carry(this.art.friends[numberIn(id)].monkey, point);
    else this.squash();
    if (id !== 'tiller') return;
    this.tillerStart = point.x;
    this.mountedDrag();
  }

  protected up(id: string, point: ScreenPoint, moved: boolean, pose?: CarryPose): void {
    if (id === 'again') this.startAgain();
    else if (id.startsWith('friend')) this.dropFriend(numberIn(id), point, moved, pose!);
    else if (id.startsWith('seat')) this.tapSeat(numberIn(id));
    else if (id.startsWith('route')) this.steer(numberIn(id));
    else if (id === 'tiller') this.steer(moved ? Number(point.x >= this.tillerStart) : this.otherBranch());
    else if (id === 'launch') this.ring();
    this.draw();
    this.guide();
  }

  private otherBranch(): number {
    return this.state.route === 0 ? 1 : 0;
  }

  /** On the raft it takes the nearest seat that is free. Elsewhere it is chosen, and the next tap says which seat. */
  private dropFriend(friend: number, point: ScreenPoint, moved: boolean, pose: CarryPose): void {
    this.art.land(friend, this.age, pose);
    const names = (seats: readonly number[]) => seats.map(seat => `seat-${seat}`);
    const free = SEATS.filter(seat => this.state.seats[seat] === null);
    const seat =
      this.nearest(names(free), point, SEAT_REACH) ?? this.nearest(names(SEATS), point, SEAT_REACH);
    this.selected = moved && seat ? NOBODY : friend;
    if (moved && seat) this.state = boardFriend(this.state, friend, numberIn(seat));
  }

  /** The chosen friend sits down; with nobody chosen, whoever sits there leaves. */
  private tapSeat(seat: number): void {
    const { selected, state } = this;
    const guest = selected === NOBODY ? state.seats[seat] : selected;
    if (guest !== null) this.art.land(guest, this.age);
    this.state = selected === NOBODY ? unseatFriend(state, seat) : boardFriend(state, selected, seat);
    this.selected = NOBODY;
  }

  protected override cancelled(): void {
    this.selected = NOBODY;
    this.draw();
    this.guide();
  }

  // Steps of the game

  private steer(branch: number): void {
    this.state = chooseRoute(this.state, branch);
    this.steered = this.age;
  }

  private ring(): void {
    this.state = launchFerry(this.state);
    this.rung = this.age;
  }

  protected override get won(): boolean {
    return reachesJetty(this.state);
  }

  private startAgain(): void {
    this.state = newFerryState(this.state.round + 1);
    this.selected = NOBODY;
    this.completed = false;
  }

  protected tick(dt: number): void {
    this.state = advanceFerry(this.state, dt);
    this.draw();
    this.guide();
    if (this.state.phase === 'done') this.win();
  }

  private guide(): void {
    this.showStep(ferryHint(this.state, this.selected));
  }

  private draw(): void {
    const { age, selected, rung, steered } = this;
    const press = this.hand?.current;
    const slide =
      press?.target.id === 'tiller'
        ? MathUtils.clamp((press.last.x - this.tillerStart) / TILLER_REACH, -1, 1)
        : undefined;
    this.art.draw(this.state, age, { carried: this.held?.object, selected, slide, rung, steered });
  }

  protected gameplaySample() {
    const { round, seats, unloaded, mistakes, phase } = this.state;
    const steps = [...seats.map(friend => Number(friend !== null)), unloaded];
    return { round, steps, mistakes, complete: phase === 'done' };
  }

  override getState() {
    const state: FerryState = structuredClone(this.state);
    const { group } = this.art.raft;
    return {
      ...state,
      ...this.runtimeState(),
      families: ferryFamilies(state.round),
      blocked: blockedRoute(state.round),
      selected: this.selected,
      boat: { position: group.position.toArray(), heading: group.rotation.y },
      occupants: FRIENDS.map(friend => ({
        friend,
        parent: state.seats.includes(friend) ? 'raft' : 'shore',
        position: this.art.friends[friend].monkey.position.toArray(),
      })),
    };
  }
}
