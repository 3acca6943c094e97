// Turns the device's orientation and motion events into one stream of samples, for views that tilt with the device.
// It listens only while there are subscribers, and the page is visible and has the focus.

/** `null` means that the stream was interrupted or the screen has turned: forget the neutral pose. */
export type MotionSample =
  | { kind: 'orientation'; alpha: number; beta: number; gamma: number; screen: number }
  | { kind: 'gravity'; x: number; y: number; z: number; screen: number }
  | null;

type Listener = (sample: MotionSample) => void;
type MotionEvents = 'DeviceOrientationEvent' | 'DeviceMotionEvent';
type PermissionRequest = () => Promise<string>;

/** Gravity is used only when no orientation has come for this long. */
const ORIENTATION_SILENCE_MS = 1000;

const isNumber = (value: unknown): value is number => Number.isFinite(value);

export class DeviceMotionSource {
  private readonly subscribers = new Set<Listener>();
  private requested = false;
  private orientationAllowed: boolean;
  private gravityAllowed: boolean;
  private listening = false;
  private lastOrientation = Number.NEGATIVE_INFINITY;
  private blurred = false;

  constructor(
    private readonly host: Window,
    private readonly document: Document,
  ) {
    this.orientationAllowed = !this.permissionRequest('DeviceOrientationEvent');
    this.gravityAllowed = !this.permissionRequest('DeviceMotionEvent');
  }

  /** Asks once for the permissions that the device requires. Call it from a press: browsers refuse it otherwise. */
  requestAccess(): void {
    if (this.requested) return;
    this.requested = true;
    this.request('DeviceOrientationEvent', allowed => {
      this.orientationAllowed = allowed;
    });
    this.request('DeviceMotionEvent', allowed => {
      this.gravityAllowed = allowed;
    });
  }

  /** Returns a function that ends the subscription. */
  subscribe(listener: Listener): () => void {
    if (this.subscribers.size === 0) {
      this.blurred = false;
      this.watchPage('addEventListener');
    }
    this.subscribers.add(listener);
    this.refresh();
    return () => {
      if (!this.subscribers.delete(listener)) return;
      this.refresh();
      if (this.subscribers.size === 0) this.watchPage('removeEventListener');
    };
  }

  /** How far the screen is turned, in degrees. */
  angle(): number {
    return this.host.screen?.orientation?.angle ?? this.host.orientation ?? 0;
  }

  refresh(): void {
    const wanted =
      this.subscribers.size > 0 &&
      !this.document.hidden &&
      !this.blurred &&
      (this.orientationAllowed || this.gravityAllowed);
    if (wanted === this.listening) return;
    this.listening = wanted;
    const change = wanted ? 'addEventListener' : 'removeEventListener';
    this.host[change]('deviceorientation', this.onOrientation as EventListener);
    this.host[change]('devicemotion', this.onGravity as EventListener);
    if (!wanted) this.reset();
  }

  private permissionRequest(events: MotionEvents): PermissionRequest | undefined {
    const owner = (this.host as unknown as Record<string, { requestPermission?: PermissionRequest }>)[events];
    return owner?.requestPermission?.bind(owner);
  }

  private request(events: MotionEvents, settle: (allowed: boolean) => void): void {
    const ask = this.permissionRequest(events);
    if (!ask) return;
    const answer = (allowed: boolean) => {
      settle(allowed);
      this.refresh();
    };
    try {
      ask().then(
        reply => answer(reply === 'granted'),
        () => answer(false),
      );
    } catch {
      settle(false);
    }
  }

  private watchPage(change: 'addEventListener' | 'removeEventListener'): void {
    this.document[change]('visibilitychange', this.onVisibility);
    this.host[change]('orientationchange', this.reset);
    this.host.screen?.orientation?.[change]('change', this.reset);
    this.host[change]('blur', this.onBlur);
    this.host[change]('focus', this.onFocus);
  }

  private emit(sample: MotionSample): void {
    for (const listener of this.subscribers) listener(sample);
  }

  private readonly reset = () => {
    this.lastOrientation = Number.NEGATIVE_INFINITY;
    this.emit(null);
  };

  private readonly onVisibility = () => {
    this.reset();
    this.refresh();
  };

  private readonly onBlur = () => {
    this.blurred = true;
    this.reset();
    this.refresh();
  };

  private readonly onFocus = () => {
    // On some tablets every press on a game fires "focus" (see `gamePresses`): the view must not level out each time.
    if (!this.blurred) return;
    this.blurred = false;
    this.reset();
    this.refresh();
  };

  private readonly onOrientation = ({ alpha, beta, gamma }: DeviceOrientationEvent) => {
    if (!this.orientationAllowed || !isNumber(alpha) || !isNumber(beta) || !isNumber(gamma)) return;
    this.lastOrientation = this.host.performance.now();
    this.emit({ kind: 'orientation', alpha, beta, gamma, screen: this.angle() });
  };

  private readonly onGravity = ({ accelerationIncludingGravity: pull }: DeviceMotionEvent) => {
    if (!this.gravityAllowed) return;
    if (this.host.performance.now() - this.lastOrientation < ORIENTATION_SILENCE_MS) return;
    if (!pull || pull.x == null || pull.y == null || pull.z == null) return;
    this.emit({ kind: 'gravity', x: pull.x, y: pull.y, z: pull.z, screen: this.angle() });
  };
}

let source: DeviceMotionSource | undefined;

/** The page's one source. */
export function getDeviceMotion(): DeviceMotionSource {
  source ??= new DeviceMotionSource(window, document);
  return source;
}
