// Redraws a bar of buttons. Buttons that stay keep their elements, and so the keyboard focus, which a dialog may also
// have to give back to them.

export function redrawButtons(bar: HTMLElement, markup: string): void {
  const focused = document.activeElement;
  const known = new Map([...bar.querySelectorAll('button')].map(button => [button.className, button]));
  const template = document.createElement('template');
  template.innerHTML = markup;
  for (const drawn of template.content.querySelectorAll('button')) {
    const button = known.get(drawn.className);
    if (!button) continue;
    for (const { name, value } of drawn.attributes) button.setAttribute(name, value);
    button.replaceChildren(...drawn.childNodes);
    drawn.replaceWith(button);
  }
  bar.replaceChildren(template.content);
  if (focused instanceof HTMLElement && bar.contains(focused)) focused.focus({ preventScroll: true });
}

/** Sets what a press of the bar's button with this class does. */
export function onPress(bar: HTMLElement, className: string, action: (click: MouseEvent) => void): void {
  const button = bar.querySelector<HTMLButtonElement>(`.${className}`);
  if (button) button.onclick = action;
}
