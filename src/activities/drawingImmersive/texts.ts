// What the drawing room says: captions for the controls, and lines for screen readers.

import { type TextMap, translations } from '../../i18n';
import type { CaptionIcon } from '../actionCaption';

export interface Caption {
  text: TextMap;
  icon: CaptionIcon;
}

/** By the control's name. Paint pots and frames speak for themselves. */
export const CAPTIONS: ReadonlyMap<string, Caption> = new Map([
  ['drawing-tool-brush', { text: translations('activities.drawingImmersive.351724eb0189'), icon: 'tap' }],
  ['drawing-tool-star', { text: translations('activities.drawingImmersive.b59b2533f544'), icon: 'tap' }],
  ['drawing-tool-flower', { text: translations('activities.drawingImmersive.7b3a9a4cbff3'), icon: 'tap' }],
  ['drawing-tool-dots', { text: translations('activities.drawingImmersive.e80561279727'), icon: 'tap' }],
  ['drawing-size', { text: translations('activities.drawingImmersive.d34a311a5c4a'), icon: 'tap' }],
  ['drawing-erase', { text: translations('activities.drawingImmersive.c8c237f2e362'), icon: 'rub' }],
  ['drawing-undo', { text: translations('activities.drawingImmersive.675036bd3758'), icon: 'undo' }],
  ['drawing-clear', { text: translations('activities.drawingImmersive.8e87a13fa70c'), icon: 'tap' }],
  ['drawing-hang', { text: translations('activities.drawingImmersive.91ebd033ddaf'), icon: 'tap' }],
]);

export const BACK_TO_PAINTING: Caption = {
  text: translations('activities.drawingImmersive.d52560c224b1'),
  icon: 'tap',
};

export const HINTS = {
  start: translations('activities.drawingImmersive.5312dbab86dc'),
  nothingToUndo: translations('activities.drawingImmersive.b45bd488acc7'),
  nothingToHang: translations('activities.drawingImmersive.03e52ce4753b'),
};
