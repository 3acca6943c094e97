// Captions cover much of the map, but take only taps. A drag that begins on a caption, and the wheel, move the map
// below.

import { TAP_SLIDES } from '../map/MapInput';

export function passDragsThrough(layer: HTMLElement, canvas: HTMLCanvasElement): void {
  const presses = new Map<number, PointerEvent>();
  const forget = ({ pointerId }: PointerEvent) => presses.delete(pointerId);
  layer.addEventListener('pointerdown', press => {
    presses.set(press.pointerId, press);
    (press.target as Element).setPointerCapture(press.pointerId);
  });
  layer.addEventListener('pointermove', move => {
    const { pointerId, pointerType, clientX, clientY } = move;
    const press = presses.get(pointerId);
    const slides = pointerType === 'mouse' ? TAP_SLIDES.steady : TAP_SLIDES.rolling;
    if (!press || Math.hypot(clientX - press.clientX, clientY - press.clientY) <= slides) return;
    presses.delete(pointerId);
    canvas.setPointerCapture(pointerId);
    canvas.dispatchEvent(new PointerEvent('pointerdown', press));
    canvas.dispatchEvent(new PointerEvent('pointermove', move));
  });
  layer.addEventListener('pointerup', forget);
  layer.addEventListener('pointercancel', forget);
  layer.addEventListener(
    'wheel',
    event => {
      // Firefox gives the distance in pixels only if it is read before its unit, and the copy made below reads the unit
      // first.
      if (event.deltaX === 0 && event.deltaY === 0) return;
      const unanswered = canvas.dispatchEvent(new WheelEvent('wheel', event));
      if (!unanswered) event.preventDefault();
    },
    { passive: false },
  );
}
