// Collects what a scene must undo when it ends. Each run of `create` has its own registry; the entries run in reverse
// order.

type Teardown = () => void;

export interface CleanupRegistry {
  /** After `dispose` the teardown runs at once. */
  add(teardown: Teardown): void;
  dispose(): void;
}

interface SceneEvents {
  once(event: string, listener: () => void): unknown;
  off(event: string, listener: () => void): unknown;
}

/** The host calls `dispose` before the 2D library ends a scene; the scene's own events are only a safety net. */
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
