import { defineConfig } from 'vite';
import { checkCatalogs } from './scripts/checkCatalogs.ts';
import { licences } from './scripts/copyLicences.ts';
import { nameGameLibrary } from './scripts/nameGameLibrary.ts';
import { oldestBrowser } from './scripts/oldestBrowser.ts';
import { smallGameLibrary } from './scripts/smallGameLibrary.ts';
import { offlineWorker } from './scripts/writeOfflineWorker.ts';

export default defineConfig({
  base: './',
  plugins: [
    checkCatalogs(),
    smallGameLibrary(),
    nameGameLibrary(),
    licences(),
    oldestBrowser(),
    offlineWorker(),
  ],
  build: {
    chunkSizeWarningLimit: 4000,
    rolldownOptions: {
      input: { index: 'index.html', privacy: 'privacy.html' },
      output: {
        codeSplitting: {
          groups: [
            { name: 'three', test: /node_modules[\\/]three[\\/]/ },
            { name: 'phaser', test: /node_modules[\\/]phaser[\\/]/ },
          ],
        },
      },
    },
  },
});
