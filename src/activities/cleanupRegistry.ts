// What a scene must undo when it ends. Each scene life has one registry; its entries run in reverse order.

type Teardown = () => void;

export interface CleanupRegistry {
  /** After the end the teardown runs at once. */
  add(teardown: Teardown): void;
  dispose(): void;
}

interface SceneEvents {
  once(event: string, listener: () => void): unknown;
  off(event: string, listener: () => void): unknown;
}

/** The host disposes before the 2D library ends a scene; the scene's own events are the net below. */
export function cleanupRegistry(events: SceneEvents): CleanupRegistry {
  let teardowns: Teardown[] = [];
  let disposed = false;

  const dispose = () => {
    if (disposed) return;
    disposed = true;
    events.off('shutdown', dispose);
    events.off('destroy', dispose);
    const errors: unknown[] = [];
    for (const teardown of teardowns.reverse()) {
      try {
        teardown();
      } catch (error) {
        errors.push(error);
      }
    }
    teardowns = [];
    if (errors.length > 0) throw errors[0];
  };
  events.once('shutdown', dispose);
  events.once('destroy', dispose);

  return {
    add(teardown) {
      if (disposed) teardown();
      else teardowns.push(teardown);
    },
    dispose,
  };
}
