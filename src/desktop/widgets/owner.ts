import type { ButtonSettings } from '../toolkit/buttons/button';
import type { Tool } from '../toolkit/panel/tool';
import type { ToolFlags } from './tools/toolTable';

/** A button of a widget's bottom bar. The owner of the widget may show it in its own. */
export interface BottomBarButton extends ButtonSettings {
  buttonId: string;
  isSystemButton?: string;
}

/**
 * Anything that can hold a widget: a frame, a window or another widget. The widget calls these methods, and an owner
 * has those that it can use. It may pass the call on to its own owner.
 */
export interface WidgetOwner {
  setTitle?(title: string): void;
  showToolIcon?(flags: ToolFlags): void;
  showBottomBarButtons?(buttons: BottomBarButton[]): void;
  /** Sets the currency, or none if there is no rate card. */
  setCurrency?(currency?: string): void;
  showCurrencyInd?(isShown: boolean): void;
  getToolsMap?(): Record<string, Tool>;
}
