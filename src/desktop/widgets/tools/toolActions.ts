import { isFunction } from '#core/values/kinds';
import { Menu } from '../../toolkit/menu/menu';
import type { Panel } from '../../toolkit/panel/panel';
import type { ToolSettings } from '../../toolkit/panel/panelTypes';
import type { ToolTarget } from '../widget';

/** A frame with methods for its tools. One without `handleClose` closes in the usual way. */
export interface ToolFrame extends Panel {
  /** The tools work on this component, if it is set, and else on the first child. */
  toolTarget?: ToolTarget;
  handleClose?: ToolSettings['handler'];
  /** Shows the widget in a window as large as the page. */
  handleMaximize?: ToolSettings['handler'];
}

type Action = ToolSettings['handler'];

/** Makes a handler that calls a method of the frame's widget. If that returns a menu, it opens at the tool. */
export const onWidget =
  (run: (target: ToolTarget, element: HTMLElement) => unknown): Action =>
  (_event, element, frame) => {
    const target = (frame as ToolFrame).toolTarget ?? (frame.items[0] as ToolTarget | undefined);
    const menu = target && run(target, element);
    if (menu instanceof Menu) menu.showAt(element);
  };

/** Makes a handler that calls a method of the frame itself, if it has that. */
export const onFrame =
  (name: 'handleClose' | 'handleMaximize', otherwise?: (frame: Panel) => void): Action =>
  (event, element, frame, tool) => {
    const own = (frame as ToolFrame)[name];
    if (isFunction(own)) own.call(frame, event, element, frame, tool);
    else otherwise?.(frame);
  };
