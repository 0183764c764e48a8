import type { Flag } from '#core/values/flags';
import type { Panel } from '../../toolkit/panel/panel';
import { Resizer } from '../../toolkit/splitting/resizer';

/** A panel of a form with a widget in it. */
export interface ResizablePanel extends Panel {
  /** With "Y" the user may change the height. */
  resizableInd?: Flag;
  resizerAction?(resizer: Resizer, width: number, height: number): void;
}

/** Lets the user move the lower edge, where the form allows it. */
export function addResizer(panel: ResizablePanel): void {
  if (panel.resizableInd !== 'Y') return;
  const resizer = new Resizer({ target: panel, edge: 'bottom' });
  resizer.on('resize', (...size: [Resizer, number, number]) => panel.resizerAction?.(...size));
}
