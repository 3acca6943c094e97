// Calls the listeners of an event, for the stand-ins of the page's elements and of the 2D library's objects. As in a
// browser, an error in one listener is reported and doesn't stop the others.

type Listener = (...values: never[]) => unknown;

interface Listening {
  listener: Listener | { handleEvent: Listener };
  context: unknown;
  once: boolean;
}

interface ListenerOptions {
  once?: boolean;
  signal?: AbortSignal;
}

export class Listeners {
  private readonly heard = new Map<string, Listening[]>();

  /** The names of the events that have listeners, one entry for each listener. */
  get awaited(): string[] {
    return [...this.heard].flatMap(([event, all]) => all.map(() => event));
  }

  // The 2D library's methods

  on(event: string, listener: Listener, context: unknown = this): this {
    return this.listen(event, { listener, context, once: false });
  }

  once(event: string, listener: Listener, context: unknown = this): this {
    return this.listen(event, { listener, context, once: true });
  }

  off(event: string, listener?: unknown, context?: unknown): this {
    const left = (this.heard.get(event) ?? []).filter(
      one => listener && (one.listener !== listener || (context && one.context !== context)),
    );
    this.heard.set(event, left);
    return this;
  }

  removeAllListeners(): this {
    this.heard.clear();
    return this;
  }

  emit(event: string, ...values: unknown[]): boolean {
    const listening = this.heard.get(event) ?? [];
    for (const one of [...listening]) {
      if (one.once) this.heard.set(event, this.heard.get(event)?.filter(other => other !== one) ?? []);
      const { listener, context } = one;
      try {
        if (typeof listener === 'function') listener.apply(context, values as never[]);
        else listener.handleEvent(...(values as never[]));
      } catch (error) {
        console.error(error);
      }
    }
    return listening.length > 0;
  }

  // The page's methods

  addEventListener(event: string, listener: Listener, options?: ListenerOptions | boolean): void {
    const { once = false, signal } = typeof options === 'object' ? options : {};
    this.listen(event, { listener, context: this, once });
    signal?.addEventListener('abort', () => this.off(event, listener));
  }

  removeEventListener(event: string, listener: Listener): void {
    this.off(event, listener);
  }

  dispatchEvent(event: { type: string }): boolean {
    if (!Object.hasOwn(event, 'target')) Object.defineProperty(event, 'target', { value: this });
    this.emit(event.type, event);
    return true;
  }

  private listen(event: string, listening: Listening): this {
    this.heard.set(event, [...(this.heard.get(event) ?? []), listening]);
    return this;
  }
}
