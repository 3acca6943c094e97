// A trackpad's pinch on the sea magnifies the whole page. While it is magnified, every wheel and pinch is left to the
// browser: if the map or a game took them, nobody could make the page small again or reach its buttons.

export function leaveWheelsToMagnifiedPage(): void {
  const keep = (event: Event) => {
    if ((window.visualViewport?.scale ?? 1) > 1) event.stopImmediatePropagation();
  };
  window.addEventListener('wheel', keep, { capture: true, passive: true });
}
