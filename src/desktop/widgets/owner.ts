import type { ButtonSettings } from '../toolkit/buttons/button';
import type { Tool } from '../toolkit/panel/tool';
import type { ToolFlags } from './tools/toolTable';

/** A button of a widget's bottom bar. The frame, a window or another widget may show it in its own. */
export interface BottomBarButton extends ButtonSettings {
  buttonId: string;
  isSystemButton?: string;
}

/**
 * A widget tells what is around it through these. A frame, a window and a widget that holds others offer those
 * that they can use, and pass a call on to their own owner.
 */
export interface WidgetOwner {
  setTitle?(title: string): void;
  showToolIcon?(flags: ToolFlags): void;
  showBottomBarButtons?(buttons: BottomBarButton[]): void;
  /** Is called with nothing when there is no rate card. */
  setCurrency?(currency?: string): void;
  showCurrencyInd?(isShown: boolean): void;
  getToolsMap?(): Record<string, Tool>;
}
