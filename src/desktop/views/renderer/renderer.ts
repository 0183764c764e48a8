import { systemErrorText } from '#core/dialogs/errorWindow';
import type { Listener } from '#core/events/observable';
import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import { preferences } from '#metadata/preferences/preferences';
import { findViewClass } from '#workspace/managers/viewClass';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';
import { Component } from '../../toolkit/base/component';
import type { Grid } from '../../toolkit/grid/gridTypes';
import '../../toolkit/layouts/flowLayouts';
import { Panel } from '../../toolkit/panel/panel';
import {
  getBBarHeight,
  getFilterPanelHeight,
  getStandardTextNotePanelHeight,
} from '../../widgets/building/partHeights';
import { gridIdOf } from '../../widgets/header/headerId';
import type { MultiViewHeader } from '../../widgets/header/headerTypes';
import { hasNote } from '../../widgets/multiView/heightForRows';
import type { MultiView } from '../../widgets/multiView/multiViewTypes';
import type { DesktopView, RendererSettings, ViewRenderer, ViewSettings } from '../view';
import { GridEvents } from './gridEvents';

type ViewClass = new (settings: ViewSettings) => Component;

const showText = (html: string) => new Component({ html, cls: 'vq-view-text' });

/** Makes the view, or a text if that is missing or fails. Otherwise the view before would stay. */
function createView(conf: RendererSettings): Component {
  const { itemId: widgetId, viewConf, mvConf, mvh, ccySelectHandler } = conf;
  const { FLD_VIEW_TYPE, PRODUCT_CODE, SUB_PRODUCT_CODE, FUNCTION_CODE } = viewConf.VIEW_MD ?? {};
  const ViewOfType = findViewClass(FLD_VIEW_TYPE) as ViewClass | undefined;
  // The registry has already logged the fault.
  if (!ViewOfType) return showText(systemErrorText());
  try {
    return new ViewOfType({
      viewConf,
      mvConf,
      mvh,
      widgetId,
      conf,
      ccySelectHandler,
      productCode: PRODUCT_CODE,
      subProductCode: SUB_PRODUCT_CODE,
      functionCode: FUNCTION_CODE,
    });
  } catch (error) {
    LOGGER.error(`The view of ${widgetId} can't be built`, error);
    return showText(systemErrorText());
  }
}

/** Server scripts call these for an action that the user hasn't taken on the grid. */
const gridHandlers = [
  'cellSingleClickHandler',
  'cellClickHandler',
  'keyDownHandler',
  'rowClickHandler',
  'rowDblClickHandler',
  'groupContextMenuHandler',
  'groupdoubleclickHandler',
] as const;

export interface MultiViewRenderer extends Pick<GridEvents, (typeof gridHandlers)[number]> {}

/** Draws one view of a widget, and passes the user's actions on to it. */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: The prototype gets the handlers below.
export class MultiViewRenderer extends Panel implements ViewRenderer {
  declare mvh: MultiViewHeader;
  declare mvConf: MultiView;
  declare viewConf: WidgetRecord;
  /** Missing if the view has no grid. */
  gridEvents?: GridEvents;

  constructor(conf: RendererSettings) {
    super({ ...conf, header: false, layout: 'fit', items: [createView(conf)] });
  }

  override initComponent(): void {
    super.initComponent();
    const grid = this.find('id', gridIdOf(this.itemId ?? ''))[0] as Grid | undefined;
    if (grid) this.gridEvents = new GridEvents(grid, this.mvConf, this.viewConf);
  }

  get view(): DesktopView | undefined {
    return this.items[0] as DesktopView | undefined;
  }

  /** Code that opens the default app of a record reads this. */
  get evaluator(): ViewRenderer['evaluator'] {
    return this.view?.evaluator;
  }

  /** Sets the height of the view. Some lines of the widget need a part of it. */
  updateHeight(height: number): void {
    const { view, mvh } = this;
    const metadata = this.viewConf.VIEW_MD ?? {};
    const room =
      height -
      getBBarHeight(mvh.bottomBar) -
      getFilterPanelHeight(metadata.FLD_GLOBAL_DATE_FILTER_IND === 'Y') -
      getStandardTextNotePanelHeight(
        hasNote(metadata) || preferences.getStandardNoteReq() === true,
      );
    this.setHeight(room);
    const inner = room - this.getFrameHeight();
    if (view?.updateHeight) view.updateHeight(inner);
    else view?.setHeight(inner);
  }
}

for (const name of gridHandlers) {
  Object.defineProperty(MultiViewRenderer.prototype, name, {
    value(this: { gridEvents?: Record<string, Listener> }, ...given: unknown[]) {
      return this.gridEvents?.[name]?.(...given);
    },
    configurable: true,
    writable: true,
  });
}

publish('vq.view.MultiViewRenderer', MultiViewRenderer);
