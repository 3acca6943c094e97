// The living sea: one 3D scene with every place of the game, drawn for as long as the game runs. How the camera
// moves, where it may go, what a tap hits and how views change stands in the modules beside this one.

import {
  type Box3,
  Color,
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
import { settings } from '../../core/settings';
import { pickText, translations } from '../../i18n';
import { createRenderer } from '../kit/renderer';
import { isMesh } from '../kit/shapes';
import { MAP_STOPS, tourStop } from '../layout';
import { buildDiscoveries } from '../scenery/discoveries';
import { buildExtraIslands } from '../scenery/extraIslands';
import { type LandmarkFootprint, landmarkFootprints } from '../scenery/footprints';
import { buildUnderwater } from '../scenery/kingdom';
import { enrichUnderwater } from '../scenery/kingdomDecor';
import { buildIsland } from '../scenery/mainIsland';
import { MAP_PALETTE, mapRing } from '../scenery/mapMeshes';
import { batchStaticMeshes } from '../scenery/merge';
import { buildKingdomEntrance } from '../scenery/reef';
import type { FutureIsland } from '../scenery/SceneryMap';
import { createSea } from '../scenery/sea';
import type { Landmark, MapUpdate, MapView } from '../types';
import type { Coast } from '../wildlife/coasts';
import { buildOcean } from '../wildlife/ocean';
import { buildSkyline, type SkylinePlace } from '../wildlife/skyline';
import { buildSplashes, type Splash } from '../wildlife/splashes';
import { measureWildlife, type PageRect, type TapMap, tapWildlife } from '../wildlife/taps';
import type { Habitat, WildlifeRecord } from '../wildlife/wildlife';
import { skyCasters, updateCamera } from './camera';
import { buildHelpMarks, type HelpMark } from './helpMarks';
import { listenToInput, type MapDrag, type MapPinch } from './input';
import { inspectionOf } from './inspection';
import { PixelRatio } from './pixelRatio';
import { createSun } from './sun';
import { isTouchDevice, stepIsland } from './tour';
import {
  advanceTransition,
  type CameraTransition,
  enterExtra,
  enterIsland,
  enterKingdom,
  go,
  resizeTour,
} from './travel';

const FOG = { near: 55, far: 140 };
const LABEL_MS = 250;
const LABEL_MARGIN = { x: 0.98, y: 0.97 };
/** The order binds: help marks need every landmark, the ocean every island. */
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
  viewChanged(view: MapView): void;
  /** What the mouse points at. */
  hover(id: string | null): void;
}

export class WorldMap implements TapMap {
  readonly renderer = createRenderer();
  readonly scene = new Scene();
  readonly camera = new OrthographicCamera(-1, 1, 1, -1, 0.1, 250);
  readonly root = new Group();
  readonly mainLand = new Group();
  readonly under = new Group();
  readonly sun = createSun();
  readonly raycaster = new Raycaster();
  /** The ring round an announced destination. */
  readonly selected = mapRing(this.root, 0xfffcdd, 0, 0.22, 0, 6.3, 0.11);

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

  view: MapView = 'sea';
  /** The place that a detail view shows; on the sea the one shown last. */
  detailIsland = 'main';
  /** From the moment a travel is announced until its camera move ends. */
  busy = false;
  /** Written by the shell while an activity is open. */
  paused = false;
  helpVisible = false;
  readonly target = new Vector3();
  zoom = 1;
  /** The zoom inside a detail view. */
  detailZoom = 1;
  /** Where the sea view was left. */
  readonly seaTarget = new Vector3();
  transition: CameraTransition | null = null;
  touchTour = isTouchDevice();
  tourProgress = 0;
  focusedIsland = 'main';

  readonly touches = new Map<number, { x: number; y: number }>();
  pinch: MapPinch | null = null;
  drag: MapDrag | null = null;
  hovered: string | null = null;
  hoverFrame = 0;

  width = 1;
  height = 1;
  /** The time of the last label frame; 0 asks for one at once. */
  labelFrame = 0;
  /** Records for outside inspection, read by nothing in the game. */
  readonly inspection = inspectionOf(this);
  private frame = 0;
  private clockStart = 0;
  private readonly pixelRatio = new PixelRatio();
  private readonly listeners = new AbortController();
  private readonly sizeWatch = new ResizeObserver(() => this.resize());

  /** Takes its time, in steps that leave the page awake. */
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
    this.selected.visible = false;
  }

  private async buildWorld(): Promise<void> {
    this.scene.fog = new Fog(MAP_PALETTE.sea, FOG.near, FOG.far);
    this.setWaterColor(MAP_PALETTE.sea);
    this.scene.add(
      new HemisphereLight(0xe6f5ff, 0x648f78, 1.25),
      this.sun,
      this.sun.target,
      this.root,
      this.under,
    );
    this.under.visible = false;
    this.root.add(
      createSea(this.actor, () => this.coasts),
      this.mainLand,
    );
    this.animated.add(this.mainLand);
    this.animated.add(this.selected);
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
    await breathe();
  }

  // What the builders use

  readonly actor = (object: Object3D, update: MapUpdate, ...others: Object3D[]): void => {
    this.actors.push(update);
    for (const part of [object, ...others]) this.animated.add(part);
  };

  /** Also runs with reduced motion. */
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

  go(view: MapView): void {
    go(this, view);
  }

  enterIsland(): void {
    enterIsland(this);
  }

  enterKingdom(): void {
    enterKingdom(this);
  }

  enterExtra(islandId: string): void {
    enterExtra(this, islandId);
  }

  stepIsland(delta: number): void {
    stepIsland(this, delta);
  }

  toggleHelp(): void {
    this.showHelp(!this.helpVisible);
  }

  showHelp(visible: boolean): void {
    this.helpVisible = visible;
    for (const { view, object } of this.helpMarks) object.visible = visible && view === this.view;
  }

  /** Lets an animal beside a caption answer a tap; false when there is none. */
  tapWildlife(clientX: number, clientY: number, caption: PageRect): boolean {
    return tapWildlife(this, clientX, clientY, caption);
  }

  get landmarkFootprints(): LandmarkFootprint[] {
    return landmarkFootprints(this);
  }

  /** Names the canvas in the present language. */
  refresh(): void {
    this.canvas.ariaLabel = pickText(ANIMATED_ISLAND);
  }

  // What the modules beside this one use

  select(id: string): void {
    this.callbacks.select(id);
  }

  hover(id: string | null): void {
    if (id === this.hovered) return;
    this.hovered = id;
    this.callbacks.hover(id);
  }

  viewChanged(view: MapView): void {
    this.callbacks.viewChanged(view);
  }

  setWaterColor(color: number): void {
    this.scene.background = new Color(color);
    this.scene.fog?.color.set(color);
  }

  /** Seconds since the first picture. */
  get now(): number {
    return this.clockStart ? (performance.now() - this.clockStart) / 1000 : 0;
  }

  projectPoint(x: number, y: number, z: number): { x: number; y: number; visible: boolean } {
    const point = new Vector3(x, y, z).project(this.camera);
    return {
      x: ((point.x + 1) * this.width) / 2,
      y: ((1 - point.y) * this.height) / 2,
      visible: Math.abs(point.x) <= 1 && Math.abs(point.y) <= 1 && Math.abs(point.z) <= 1,
    };
  }

  /** A device that can ready its materials beside the page keeps it awake for a press on the title. */
  private begin(): void {
    const { renderer, element, listeners, canvas } = this;
    element.append(canvas);
    this.refresh();
    this.resize();
    this.sizeWatch.observe(element);
    canvas.tabIndex = 0;
    listenToInput(this, listeners.signal);
    if (!renderer.extensions.has('KHR_parallel_shader_compile')) return this.draw();
    renderer.setClearColor(MAP_PALETTE.sea);
    renderer.clear();
    element.classList.add('world-fade');
    renderer.compileAsync(this.scene, this.camera).then(() => {
      element.classList.remove('world-fade');
      if (!listeners.signal.aborted) this.draw();
    });
  }

  private readonly draw = (): void => {
    this.frame = requestAnimationFrame(this.draw);
    if (document.hidden || this.paused) return this.pixelRatio.pause();
    const now = performance.now();
    this.clockStart ||= now;
    const moving = this.transition !== null;
    advanceTransition(this, now);
    const time = this.now;
    const calm = settings.reducedMotion;
    for (const update of calm ? this.interactionUpdates : this.actors) update(time);
    // A canvas of another sharpness is empty until something is drawn.
    if (!calm && this.pixelRatio.count(now)) this.renderer.setPixelRatio(this.pixelRatio.value);
    this.renderer.render(this.scene, this.camera);
    if (moving || !this.labelFrame || now - this.labelFrame > LABEL_MS) {
      this.placeAnchors();
      this.labelFrame = now;
    }
  };

  private placeAnchors(): void {
    const touring = this.touchTour && this.view === 'sea';
    const point = new Vector3();
    for (const { id, position, view } of this.landmarks) {
      const stop = touring ? MAP_STOPS.findIndex(place => place.id === id) : -1;
      if (stop >= 0) {
        const { x, z, labelHeight } = tourStop(stop, this.width, this.height);
        point.set(x, labelHeight, z);
      } else {
        point.copy(position);
      }
      point.project(this.camera);
      const inPicture = Math.abs(point.x) < LABEL_MARGIN.x && Math.abs(point.y) < LABEL_MARGIN.y;
      const shown = view === this.view && !this.busy && (!touring || id === this.focusedIsland);
      const x = (point.x * 0.5 + 0.5) * this.width;
      const y = (-point.y * 0.5 + 0.5) * this.height;
      this.callbacks.position(id, x, y, shown && inPicture);
    }
  }

  private resize(): void {
    const { clientWidth, clientHeight } = this.element;
    if (clientWidth < 1 || clientHeight < 1) return;
    this.width = clientWidth;
    this.height = clientHeight;
    this.renderer.setSize(clientWidth, clientHeight);
    if (this.touchTour) resizeTour(this);
    updateCamera(this);
    this.labelFrame = 0;
    // A canvas of a new size is empty until something is drawn.
    if (this.frame) this.renderer.render(this.scene, this.camera);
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

  /** What the arrows between the islands need to know. */
  get navigationState() {
    const { target, view, drag, focusedIsland, touchTour, transition, tourProgress, busy } = this;
    return {
      x: target.x,
      z: target.z,
      view,
      dragging: drag?.moved ?? false,
      focused: focusedIsland,
      touch: touchTour,
      settling: transition !== null,
      index: Math.round(transition?.tour?.to ?? tourProgress),
      count: MAP_STOPS.length,
      busy,
    };
  }
}
