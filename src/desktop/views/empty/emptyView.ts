import { runSafely } from '#core/log/runSafely';
import { VGH } from '#core/registries/globalHandlers';
import { publish } from '#core/registries/publish';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { frameworkText } from '#core/texts/frameworkText';
import { askAboutRows } from '#kit/leaving/askAboutRows';
import { templateEntries } from '#kit/leaving/templateEntries';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';
import { registerType } from '../../toolkit/base/component';
import { Container } from '../../toolkit/base/container';
import '../../toolkit/layouts/flowLayouts';
import { mask, unmask } from '../../toolkit/masks/mask';
import { Panel } from '../../toolkit/panel/panel';
import type { MultiView } from '../../widgets/multiView/multiViewTypes';
import { barButtons } from '../barButtons';
import { registerView } from '../registerView';
import type { ViewSettings } from '../view';

/** In milliseconds, after which the frame of the widget has its size. */
const drawingDelay = 500;

/** A view that application code fills. The code registers a handler under the view's id. */
export class EmptyView extends Panel {
  declare viewConf: WidgetRecord;
  declare mvConf: MultiView;
  emptyViewId?: string;
  /** Covers the content while the code that draws it waits. */
  declare loadMask: { show(): void; hide(): void };
  /** The code that draws the content may set a method here that reloads it. */
  componentHandlers?: { reloadData?(): void };

  constructor(settings: ViewSettings) {
    super(settings as object);
  }

  protected override derive(settings: object): object {
    return {
      ...super.derive(settings),
      header: false,
      layout: 'fit',
      autoScroll: true,
      autoWidth: true,
    };
  }

  override initComponent(): void {
    this.emptyViewId ??= this.viewConf.VIEW_MD?.VIEW_ID ?? '';
    this.items = [new Container({ itemId: this.getWrapperId() })];
    super.initComponent();
  }

  override initEvents(): void {
    super.initEvents();
    this.loadMask = {
      show: () => mask(this.body, frameworkText('LOADING_MSG')),
      hide: () => unmask(this.body),
    };
  }

  override afterRender(): void {
    super.afterRender();
    askAboutRows(this, templateEntries(this.element, barButtons));
    this.later(drawingDelay, () => {
      const given = { OWNER: this, CONTAINER_ID: this.getContainerCmpId() };
      runSafely(() => VGH.executeHandler(this.viewConf.VIEW_MD?.VIEW_ID ?? '', given, this));
      const { mvConf } = this;
      const drawn = { elem: this.items[0]?.element, renderer: this };
      runSafely(() => VWEH.getHandler(mvConf.itemId, VWEC.WIDGET_RENDERED)?.call(mvConf, drawn));
    });
  }

  getWrapperId(): string {
    return `${this.emptyViewId}__EMPTY`;
  }

  /** Returns the id of the element for the content. */
  getContainerCmpId(): string {
    return this.items[0]?.id ?? '';
  }

  reloadData(): void {
    this.componentHandlers?.reloadData?.();
  }

  /** Does nothing, since the content fills the widget by itself. */
  updateHeight(_height: number): void {}
}

registerType('empty-view', EmptyView);
registerView('EMPTY', EmptyView);
publish('vq.empty.emptyviewpanel', EmptyView);
