// The living sea: one 3D scene with every place of the game, drawn for as long as the game runs. The modules beside
// this one know where the child looks, what the hands do and what a tap hits.

import {
  type Box3,
  Fog,
  Group,
  HemisphereLight,
  type Mesh,
  type Object3D,
  OrthographicCamera,
  Raycaster,
  Scene,
  Vector3,
} from 'three';
import { breathe } from '../../core/breathe';
import type { ScreenPoint } from '../../core/screenPoint';
import { settings } from '../../core/settings';
import { playSound, playTone } from '../../core/sound';
import { pickText, translations } from '../../i18n';
import { createRenderer } from '../kit/renderer';
import { isMesh } from '../kit/shapes';
import { MAP_STOPS, stopIndex } from '../layout';
import { buildDiscoveries } from '../scenery/discoveries';
import { buildExtraIslands } from '../scenery/extraIslands';
import { type LandmarkFootprint, landmarkFootprints } from '../scenery/footprints';
import { buildUnderwater } from '../scenery/kingdom';
import { enrichUnderwater } from '../scenery/kingdomDecor';
import { buildKingdomEntrance } from '../scenery/kingdomEntrance';
import { buildIsland } from '../scenery/mainIsland';
import { MAP_PALETTE } from '../scenery/mapMeshes';
import { batchStaticMeshes } from '../scenery/merge';
import type { FutureIsland } from '../scenery/SceneryMap';
import { createSea } from '../scenery/sea';
import type { Landmark, MapNavigationState, MapUpdate, MapView } from '../types';
import type { Coast } from '../wildlife/coasts';
import { buildOcean } from '../wildlife/ocean';
import type { Habitat, WildlifeRecord } from '../wildlife/records';
import { buildSkyline, type SkylinePlace } from '../wildlife/skyline';
import { buildSplashes, type Splash } from '../wildlife/splashes';
import { measureWildlife, type PageRect, tapWildlife } from '../wildlife/taps';
import { updateCamera } from './camera';
import { buildHelpMarks, type HelpMark } from './helpMarks';
import { type Look, stopIn } from './look';
import { isTouchDevice, MapInput, type TouchedMap } from './MapInput';
import { PixelRatio } from './PixelRatio';
import { type PlacedMap, placeIslands, skyCasters } from './placeIslands';
import { SelectionRing } from './SelectionRing';
import { createSun } from './sun';
import { placeOf, Viewpoint } from './Viewpoint';

const FOG = { near: 55, far: 140 };
const LABEL_MS = 250;
const LABEL_MARGIN = { x: 0.98, y: 0.97 };
/** Order matters: help marks need every landmark, the ocean needs every island. */
const BUILDERS: readonly ((map: WorldMap) => void | Promise<void>)[] = [
  buildIsland,
  buildKingdomEntrance,
  buildDiscoveries,
  buildUnderwater,
  enrichUnderwater,
  buildExtraIslands,
  buildOcean,
  buildHelpMarks,
];
const ANIMATED_ISLAND = translations('world.animatedIsland');

export interface MapCallbacks {
  /** A place or station was tapped. */
  select(id: string): void;
  /** Where a landmark's label belongs, in layout pixels of the element. */
  position(id: string, x: number, y: number, visible: boolean): void;
  onView(view: MapView): void;
  /** The mouse points at this place or station, or at none. */
  hover(id: string | null): void;
}

export class WorldMap implements TouchedMap, PlacedMap {
  readonly renderer = createRenderer();
  readonly scene = new Scene();
  readonly camera = new OrthographicCamera(-1, 1, 1, -1, 0.1, 250);
  readonly root = new Group();
  readonly mainLand = new Group();
  readonly under = new Group();
  readonly sun = createSun();
  readonly raycaster = new Raycaster();
  readonly viewpoint = new Viewpoint(isTouchDevice());
  private readonly selected = new SelectionRing(this.root);

  readonly landmarks: Landmark[] = [];
  readonly gameRoots = new Map<string, Object3D>();
  readonly modelBounds = new Map<string, Box3>();
  readonly helpMarks: HelpMark[] = [];
  readonly animated = new Set<Object3D>();
  readonly future: FutureIsland[] = [];
  readonly habitats: Habitat[] = [];
  readonly wildlife: WildlifeRecord[] = [];
  skyline: SkylinePlace[] = [];
  splashes: Splash[] = [];
  skyCasters: Mesh[] = [];
  pickables: Mesh[] = [];
  coasts: Coast[] = [];
  private readonly actors: MapUpdate[] = [];
  private readonly interactionUpdates: MapUpdate[] = [];

  /** The shell sets this while an activity is open. */
  paused = false;
  helpVisible = false;

  private readonly listeners = new AbortController();
  private readonly input = new MapInput(this, this.listeners.signal);
  /** The look that the world was last posed for. */
  private shown: Look | null = null;
  /** Whether the look has changed since the last frame. */
  private hasMoved = false;
  /** When the labels were last placed. */
  private labelFrame = 0;
  private frame = 0;
  private clockStart = 0;
  private readonly pixelRatio = new PixelRatio();
  private readonly sizeWatch = new ResizeObserver(() => this.resize());

  /** Builds the whole sea in short steps, so that the page still hears presses. */
  static async create(element: HTMLElement, callbacks: MapCallbacks): Promise<WorldMap> {
    const map = new WorldMap(element, callbacks);
    try {
      await map.buildWorld();
      map.begin();
    } catch (error) {
      map.dispose();
      throw error;
    }
    return map;
  }

  private constructor(
    readonly element: HTMLElement,
    private readonly callbacks: MapCallbacks,
  ) {
    this.renderer.setPixelRatio(this.pixelRatio.value);
  }

  private async buildWorld(): Promise<void> {
    this.scene.fog = new Fog(MAP_PALETTE.sea, FOG.near, FOG.far);
    this.scene.add(
      new HemisphereLight(0xe6f5ff, 0x648f78, 1.25),
      this.sun,
      this.sun.target,
      this.root,
      this.under,
    );
    this.root.add(
      createSea(this.actor, () => this.coasts),
      this.mainLand,
    );
    this.animated.add(this.mainLand);
    this.animated.add(this.selected.object);
    this.future.push({ id: 'main', object: this.mainLand, home: new Vector3() });
    for (const build of BUILDERS) {
      await breathe();
      await build(this);
    }
    await breathe();
    this.splashes = buildSplashes(this);
    this.scene.updateMatrixWorld(true);
    this.skyline = buildSkyline(this.future);
    measureWildlife(this);
    for (const update of this.actors) update(0);
    await batchStaticMeshes(this);
    this.skyCasters = skyCasters(this.future);
    this.scene.matrixWorldAutoUpdate = false;
    await breathe();
  }

  // What the builders use

  readonly actor = (object: Object3D, update: MapUpdate, ...others: Object3D[]): void => {
    this.actors.push(update);
    for (const part of [object, ...others]) this.animated.add(part);
  };

  /** Like `actor`, but the update also runs with reduced motion. */
  readonly wildlifeActor = (object: Object3D, update: MapUpdate, ...others: Object3D[]): void => {
    this.interactionUpdates.push(update);
    this.actor(object, update, ...others);
  };

  landmark(id: string, position: Vector3, view: MapView): void {
    this.landmarks.push({ id, position, view });
  }

  interactive(object: Object3D, id: string): void {
    this.gameRoots.set(id, object);
    object.traverse(part => {
      if (isMesh(part)) part.userData.landmark = id;
    });
  }

  // What the shell uses

  get canvas(): HTMLCanvasElement {
    return this.renderer.domElement;
  }

  /** Where the child looks: a new object whenever that has changed. */
  get look(): Look {
    return this.viewpoint.look;
  }

  get view(): MapView {
    return this.look.view;
  }

  get target() {
    return this.look.target;
  }

  get width(): number {
    return this.look.size.width;
  }

  get height(): number {
    return this.look.size.height;
  }

  /** Whether the child is on the way to another view, from the first blink of the ring until the camera has arrived. */
  get busy(): boolean {
    return this.selected.blinks || this.viewpoint.travels;
  }

  enterIsland(): void {
    this.enterDestination('island');
  }

  enterKingdom(): void {
    this.enterDestination('underwater');
  }

  enterExtra(islandId: string): void {
    this.enterDestination(islandId as MapView);
  }

  /** Marks a place of the sea, then goes there. */
  private enterDestination(view: MapView): void {
    const stop = stopIndex(placeOf(view));
    if (this.busy || stop < 0) return;
    this.input.leave();
    if (this.look.touchTour && this.view === 'sea') this.viewpoint.settleIsland(stop);
    this.selected.mark(view, stop);
    playSound('travel-whoosh', () => playTone(523, 0.15));
  }

  /** Sets off to a view without marking it first. */
  go(view: MapView): void {
    this.input.leave();
    this.showHelp(false);
    this.viewpoint.travelTo(view);
    this.callbacks.onView(view);
  }

  stepIsland(delta: number): void {
    this.input.stepIsland(delta);
  }

  toggleHelp(): void {
    this.showHelp(!this.helpVisible);
  }

  showHelp(visible: boolean): void {
    this.helpVisible = visible;
    for (const { view, object } of this.helpMarks) object.visible = visible && view === this.view;
  }

  /** Whether the picture is moving: under the hands, or by the wheel and the keys. */
  get isMoving(): boolean {
    return this.input.moves || this.hasMoved;
  }

  /** Whether the last press was only a pat after the one that led here. Then it means nothing that shows now. */
  get pats(): boolean {
    return this.input.pats;
  }

  /** Lets an animal beside a caption answer a tap; false when there is none. */
  tapWildlife(clientX: number, clientY: number, caption: PageRect): boolean {
    return tapWildlife(this, clientX, clientY, caption);
  }

  get landmarkFootprints(): LandmarkFootprint[] {
    return landmarkFootprints(this);
  }

  /** Names the canvas in the current language. */
  refresh(): void {
    this.canvas.ariaLabel = pickText(ANIMATED_ISLAND);
  }

  // What the modules beside this one use

  select(id: string): void {
    this.callbacks.select(id);
  }

  hover(id: string | null): void {
    this.callbacks.hover(id);
  }

  /** Seconds since the first picture. */
  get now(): number {
    return this.clockStart ? (performance.now() - this.clockStart) / 1000 : 0;
  }

  projectPoint(x: number, y: number, z: number): ScreenPoint & { visible: boolean } {
    const point = new Vector3(x, y, z).project(this.camera);
    return {
      x: ((point.x + 1) * this.width) / 2,
      y: ((1 - point.y) * this.height) / 2,
      visible: Math.abs(point.x) <= 1 && Math.abs(point.y) <= 1 && Math.abs(point.z) <= 1,
    };
  }

  /**
   * Shows the map. Where the device can prepare its shaders in the background, the first picture waits for them, and
   * the title hears presses meanwhile.
   */
  private begin(): void {
    const { renderer, element, listeners, canvas } = this;
    element.append(canvas);
    this.refresh();
    this.resize();
    this.sizeWatch.observe(element);
    canvas.tabIndex = 0;
    if (!renderer.extensions.has('KHR_parallel_shader_compile')) return this.draw();
    renderer.setClearColor(MAP_PALETTE.sea);
    renderer.clear();
    element.classList.add('world-fade');
    renderer.compileAsync(this.scene, this.camera).then(() => {
      if (!listeners.signal.aborted) this.draw();
    });
  }

  private readonly draw = (): void => {
    this.frame = requestAnimationFrame(this.draw);
    if (document.hidden || this.paused) return this.pixelRatio.pause();
    const now = performance.now();
    this.clockStart ||= now;
    const destination = this.selected.advance(now, this.look);
    if (destination) this.go(destination);
    this.viewpoint.advance(now);
    this.follow(now);
    // The picture is faded out while the child passes the water's surface. The first frame lets it fade in.
    const { below, view } = this.look;
    this.element.classList.toggle('world-fade', below !== (view === 'underwater'));
    const time = this.now;
    const calm = settings.reducedMotion;
    for (const update of calm ? this.interactionUpdates : this.actors) update(time);
    // Changing the sharpness empties the canvas, so it is drawn right afterwards.
    if (!calm && this.pixelRatio.count(now)) this.renderer.setPixelRatio(this.pixelRatio.value);
    this.render();
  };

  /**
   * Updates the transforms of what is visible, then draws it. The library would also update the hidden two thirds of
   * the sea.
   */
  private render(): void {
    this.scene.traverseVisible(part => part.updateWorldMatrix(false, false));
    this.renderer.render(this.scene, this.camera);
  }

  /**
   * Lets the world and the labels follow the child's look. While the look stays the same, the labels are still placed
   * now and then, since other things may have changed.
   */
  private follow(now: number): void {
    const { look } = this;
    this.hasMoved = look !== this.shown;
    if (this.hasMoved) {
      this.shown = look;
      updateCamera(this, look);
      placeIslands(this, look);
    } else if (now - this.labelFrame < LABEL_MS) return;
    this.placeAnchors();
    this.labelFrame = now;
  }

  private placeAnchors(): void {
    const { look, busy, width, height } = this;
    const touring = look.touchTour && look.view === 'sea';
    const point = new Vector3();
    for (const { id, position, view } of this.landmarks) {
      const stop = touring ? stopIndex(id) : -1;
      if (stop < 0) point.copy(position);
      else {
        const { x, z, labelHeight } = stopIn(look, stop);
        point.set(x, labelHeight, z);
      }
      point.project(this.camera);
      const inPicture = Math.abs(point.x) < LABEL_MARGIN.x && Math.abs(point.y) < LABEL_MARGIN.y;
      const shown = view === look.view && !busy && (!touring || id === this.viewpoint.focusedIsland);
      const x = (point.x * 0.5 + 0.5) * width;
      const y = (-point.y * 0.5 + 0.5) * height;
      this.callbacks.position(id, x, y, shown && inPicture);
    }
  }

  private resize(): void {
    const { clientWidth: width, clientHeight: height } = this.element;
    if (width < 1 || height < 1) return;
    this.renderer.setSize(width, height);
    this.input.letGo();
    this.viewpoint.resize({ width, height });
    this.follow(performance.now());
    // Resizing empties the canvas.
    if (this.frame) this.render();
  }

  dispose(): void {
    cancelAnimationFrame(this.frame);
    this.sizeWatch.disconnect();
    this.listeners.abort();
    this.scene.traverse(part => (part as Partial<Mesh>).geometry?.dispose());
    this.renderer.dispose();
    this.renderer.forceContextLoss();
    this.canvas.remove();
  }

  get navigationState(): MapNavigationState {
    const { look, viewpoint, busy, input } = this;
    return {
      x: look.target.x,
      z: look.target.z,
      view: look.view,
      dragging: input.drags,
      focused: viewpoint.focusedIsland,
      touch: look.touchTour,
      settling: viewpoint.moves,
      index: viewpoint.stop,
      count: MAP_STOPS.length,
      busy,
    };
  }
}
