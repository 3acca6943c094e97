// The page's side of the offline worker: it registers the worker on the web and removes it where a native app
// has the files on the device. Going without one is no fault, so failures are passed over.

import { nativeShell } from '../core/nativeShell';

const SCRIPT = 'sw.js';

let changed = false;

/** From the start on: a release may take over at any time. */
export function followReleases(): void {
  try {
    const { serviceWorker } = navigator;
    let controlled = serviceWorker.controller !== null;
    serviceWorker.addEventListener('controllerchange', () => {
      // On a first visit the worker of this very release takes the page over.
      changed = controlled;
      controlled = true;
    });
  } catch {}
}

export async function startOfflineWorker(): Promise<void> {
  // The development server has no worker to offer.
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

/** Whether a newer release has taken the page over: the scripts that this page would still load are gone. */
export function offlineWorkerChanged(): boolean {
  return changed;
}

/** Removes our worker and its caches, and loads the page anew if the worker was answering for it. */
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
