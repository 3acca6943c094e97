// The page's side of the offline worker. In a browser it registers the worker; in a native app, which has the files on
// the device, it removes it. Errors are ignored, since the game also works without the worker.

import { nativeShell } from '../core/nativeShell';

const SCRIPT = 'sw.js';

let changed = false;

/** Notes when a new release takes the page over. Call it at the start, since that can happen at any time. */
export function followReleases(): void {
  try {
    const { serviceWorker } = navigator;
    let controlled = serviceWorker.controller !== null;
    serviceWorker.addEventListener('controllerchange', () => {
      // On a first visit it is this page's own release that takes over.
      changed = controlled;
      controlled = true;
    });
  } catch {}
}

export async function startOfflineWorker(): Promise<void> {
  // The development server has no worker.
  if (import.meta.env.DEV) return;
  try {
    const container = navigator.serviceWorker as ServiceWorkerContainer | undefined;
    if (!container) return;
    if (nativeShell.isNative || location.origin === nativeShell.localAssetOrigin) {
      await removeServiceWorker(container, globalThis.caches, location.href, () => location.reload());
      return;
    }
    await container.register(SCRIPT);
  } catch {}
}

/** Whether a newer release has taken the page over. If so, scripts that this page hasn't loaded yet are gone. */
export function offlineWorkerChanged(): boolean {
  return changed;
}

/** Removes the game's worker and its caches, and reloads the page if it came from the worker. */
export async function removeServiceWorker(
  container: ServiceWorkerContainer,
  cacheStore: CacheStorage | undefined,
  pageAddress: string,
  reload: () => void,
): Promise<void> {
  const script = new URL(SCRIPT, pageAddress);
  const isOurs = (worker: ServiceWorker | null) => {
    if (!worker) return false;
    const { origin, pathname } = new URL(worker.scriptURL);
    return origin === script.origin && pathname === script.pathname;
  };
  const controlled = isOurs(container.controller);
  const registrations = await container.getRegistrations();
  await Promise.all(
    registrations
      .filter(({ active, waiting, installing }) => [active, waiting, installing].some(isOurs))
      .map(registration => registration.unregister()),
  );
  if (cacheStore) {
    const names = (await cacheStore.keys()).filter(name => name.startsWith('quillmere-'));
    await Promise.all(names.map(name => cacheStore.delete(name)));
  }
  if (controlled) reload();
}
