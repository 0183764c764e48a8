import { plainText } from '#core/dialogs/plainText';
import { nameInBundle } from '#core/texts/nameInBundle';
import { htmlDecode } from '#core/values/texts';
import type { SavedView } from '#workspace/widgets/widgetRecords';
import type { Container } from '../../toolkit/base/container';
import { QMM } from '../multiView/multiViewModel';
import type { WidgetOwner } from '../owner';
import type { HeaderTitles, MultiViewHeader, ViewChoices } from './headerTypes';

/** The id that stands for "select" among those of the views. */
const selectId = 'SELECT_VIEW';

/** Names the views, and gives the widget the title of the one on show. */
export class TitlesPart implements HeaderTitles {
  constructor(private readonly header: MultiViewHeader) {}

  getViewSelectorVals(): ViewChoices {
    const { allViews, rb, viewsTitles } = this.header;
    if (!allViews.length) return [[], []];
    const selectKey = QMM.isSearchMode(this.header.mvConf.itemId)
      ? 'LBL_SELECT'
      : 'LBL_SELECT_VIEW';
    const choices: ViewChoices = [[selectId], [plainText(rb[selectKey] ?? '')]];
    for (const view of allViews) {
      const { VIEW_ID: id = '' } = view;
      viewsTitles[id] = this.nameOf(view);
      choices[0].push(id);
      choices[1].push(viewsTitles[id]);
    }
    return choices;
  }

  getSelectViewId(): string {
    return selectId;
  }

  getSystemViewTitle(): string {
    const { vmd, viewsTitles } = this.header;
    const view = vmd ?? QMM.getView(QMM.getDefaultView(this.header.mvConf.itemId) ?? '');
    return viewsTitles[this.header.findSystemViewId(view) ?? ''] ?? '';
  }

  /** The list of views is read each time, since the user may have just saved this one. */
  getViewTitle(): string {
    const shownId = this.header.getSelectedViewId();
    const view = this.header.allViews.find(({ VIEW_ID }) => VIEW_ID === shownId);
    return view ? this.nameOf(view) : '';
  }

  updateOwnerTitle(): void {
    const { VIEW_DISPLAY_NM, FLD_BUNDLE_KEY } = this.header.vmd?.VIEW_MD ?? {};
    const shown = nameInBundle(FLD_BUNDLE_KEY, VIEW_DISPLAY_NM) || this.getSystemViewTitle();
    if (shown) this.updateViewTitle(shown);
  }

  updateViewTitle(title: string): void {
    const { header } = this;
    const { owner, isParentPortlet } = header.mvConf;
    header.getSelectedPanel()?.setTitle(title);
    // Some widgets that hold others have their own names for them.
    if (isParentPortlet !== false)
      (owner as (Container & WidgetOwner) | undefined)?.setTitle?.(title);
    header.setTitle(title);
  }

  /** The name of a system's view is a key of the bundle. */
  private nameOf(view: SavedView): string {
    const { VIEW_DISPLAY_NM: name = '' } = view;
    return (QMM.isSystemView(view) && plainText(this.header.rb[name] ?? '')) || htmlDecode(name);
  }
}
