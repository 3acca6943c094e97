// What the app knows of the device around the page. In a browser the defaults below hold; a native build
// replaces this module's answers with those of its bridge.

interface NativeShell {
  platform: string;
  isNative: boolean;
  /** The address from which a native build serves the app's files; empty on the web. */
  localAssetOrigin: string;
  preferredLanguages(): readonly string[];
  refreshLanguages(): Promise<void>;
}

export const nativeShell: NativeShell = {
  platform: 'web',
  isNative: false,
  localAssetOrigin: '',
  preferredLanguages: () => globalThis.navigator?.languages ?? [],
  refreshLanguages: async () => {},
};
