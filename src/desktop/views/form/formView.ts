import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import { isEmpty } from '#core/values/kinds';
import { VFEC } from '#forms/formEvents';
import { FormManager } from '#forms/manager/formManager';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { Item } from '../../toolkit/base/container';
import { Panel } from '../../toolkit/panel/panel';
import { getBBarHeight } from '../../widgets/building/partHeights';
import type { MultiView } from '../../widgets/multiView/multiViewTypes';
import { registerView } from '../registerView';
import type { ViewOperations, ViewSettings } from '../view';

/**
 * The parts of the height that the form doesn't get, in pixels. A widget among others has a tab or a title above the
 * form.
 */
const room = { edge: 10, line: 5, title: 32 };

/** Returns the height that the widget leaves for its form. */
function heightIn({ mvConf, mvh: { bottomBar } }: ViewSettings): number {
  const { itemId, LAYOUT_ID, owner } = mvConf;
  const given = workspaceMetadata.getWidgetHtInPixels(itemId, LAYOUT_ID);
  const height = isEmpty(given) ? Number(mvConf.height) : Number(given) - room.edge;
  const isAlone = !(owner && 'childWidgets' in owner);
  const rest = bottomBar && isAlone ? room.line : -room.title;
  return Math.trunc(height - getBBarHeight(bottomBar) + rest);
}

/** Shows one form as the content of a widget, and tells its business code when the form starts. */
export class FormView extends Panel implements ViewOperations {
  declare viewConf: ViewSettings['viewConf'];
  declare mvConf: MultiView;
  fm?: FormManager;
  isFormAvail?: boolean;

  constructor(settings: ViewSettings) {
    super(settings as object);
  }

  protected override derive(settings: ViewSettings): object {
    // The widget of a window may have no height.
    const height = heightIn(settings) || undefined;
    const look = { cls: 'vq-form-view', header: false, autoScroll: true };
    return { ...super.derive(settings), ...look, height };
  }

  override initComponent(): void {
    super.initComponent();
    this.loadForm(this.mvConf);
  }

  loadForm(widget: MultiView): void {
    const { height, viewConf } = this;
    const fm = new FormManager({
      formId: viewConf.VIEW_MD?.FLD_DATA_SRC_ID,
      scope: this,
      modelData: {},
      listeners: {
        [VFEC.FORM_BEFORE_INITIALIZE]: (form: FormManager) =>
          widget.raiseEvent(VWEC.FORM_BEFORE_INITIALIZE, form),
        initialized: (form: FormManager) => {
          widget.raiseEvent(VWEC.FORM_INITIALIZE, form);
          widget.raiseEvent('resizeafterdatacall', height);
          this.setFormAvailable();
        },
      },
    });
    this.fm = fm;
    this.own(() => fm.destroy());
    this.add(fm.getFormView() as unknown as Item);
    this.doLayout();
  }

  isFormAvailable(): boolean {
    return this.isFormAvail === true;
  }

  setFormAvailable(): void {
    this.isFormAvail = true;
  }

  getFormManager(): FormManager | undefined {
    return this.fm;
  }

  updateHeight(height: number): void {
    this.setHeight(height);
    this.items[0]?.setHeight(height - room.line);
    this.doLayout();
  }
}

registerView('FORM', FormView);
publish('varnel.form.formviewpanel', FormView);
