// A trackpad's pinch on the sea magnifies the whole page, for whoever wants to see it larger. From then on every wheel
// and pinch is the page's: taken by the map or a game, it would leave nobody a way back to the buttons.

export function leaveWheelsToMagnifiedPage(): void {
  const keep = (event: Event) => {
    if ((window.visualViewport?.scale ?? 1) > 1) event.stopImmediatePropagation();
  };
  window.addEventListener('wheel', keep, { capture: true, passive: true });
}
