// Replaces the buttons of a bar without taking the keyboard focus from the child: the button of the same
// classes has it afterwards.

export function replaceButtons(bar: HTMLElement, markup: string): void {
  const focused = bar.contains(document.activeElement) ? document.activeElement?.className : undefined;
  bar.innerHTML = markup;
  if (focused === undefined) return;
  const successor = [...bar.querySelectorAll('button')].find(button => button.className === focused);
  successor?.focus({ preventScroll: true });
}

/** Calls the action when the one button of this class is pressed. */
export function onPress(bar: HTMLElement, className: string, action: () => void): void {
  bar.querySelector(`.${className}`)?.addEventListener('click', action);
}
