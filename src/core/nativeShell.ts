// What the game knows of the device around the page. These are the answers in a browser; a native app replaces them
// with its own.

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
