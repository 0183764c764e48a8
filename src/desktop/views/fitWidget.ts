import { giveHeight } from '../widgets/containers/portalSizing';
import type { Portlet } from '../widgets/frame/portlet';
import { titleBar } from '../widgets/header/headerContent';
import type { MultiView } from '../widgets/multiView/multiViewTypes';

/** Returns the height that a widget needs in addition to its view. */
export const heightAroundView = ({ snt, isLoadingToolsInside }: MultiView): number =>
  (snt?.getHeight() ?? 0) + (isLoadingToolsInside ? titleBar : 0);

/** Fits the height of a widget to the content of its view. If the widget stands in another one, that grows, too. */
export function fitWidget(widget: MultiView, contentHeight: number): void {
  const frame = widget.findOwner('portlet') as Portlet | undefined;
  const framed = frame?.widget ?? widget;
  const rest = framed === widget ? 0 : framed.getHeight() - widget.getHeight();
  giveHeight(framed, contentHeight + heightAroundView(widget) + rest);
}
