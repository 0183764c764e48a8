import { publish } from '#core/registries/publish';
import { nameInBundle } from '#core/texts/nameInBundle';
import { viewsOf } from '#kit/views/savedViews/viewsList';
import type { ChildWidget } from '#workspace/widgets/widgetRecords';
import type { PanelSettings } from '../../toolkit/panel/panelTypes';
import type { WidgetOwner } from '../../widgets/owner';
import type { ToolFlags } from '../../widgets/tools/toolTable';
import { registerWidgetLayout } from '../layouts';
import { MultiWidgetTab } from './multiWidgetTab';

/** Shows each child of a multi-widget on a tab, together with its title and tools. */
export class MultiWidgetCard extends MultiWidgetTab {
  protected override derive(settings: PanelSettings): object {
    return { ...super.derive(settings), layoutName: 'CARD' };
  }

  /** Returns the child's own name, whatever view shows. */
  protected override nameOf(child: ChildWidget): string {
    const [view] = viewsOf(child);
    return nameInBundle(
      child.WIDGET_BUNDLE_KEY,
      view ? view.VIEW_DISPLAY_NM : child.WIDGET_DISPLAY_NM,
    );
  }

  /** The frame only keeps the tools that change the frame itself. */
  protected override passCalls(): void {
    super.passCalls();
    this.showToolIcon = ({ COLLAPSE_IND, MAXIMIZE_IND }: ToolFlags) =>
      (this.owner as WidgetOwner | undefined)?.showToolIcon?.({ COLLAPSE_IND, MAXIMIZE_IND });
  }
}

registerWidgetLayout('CARD', MultiWidgetCard);
publish('vq.widget.MultiWidgetCard', MultiWidgetCard);
