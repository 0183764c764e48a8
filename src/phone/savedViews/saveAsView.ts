import { showDialog } from '#core/dialogs/dialog';
import { showErrorWin } from '#core/dialogs/errorWindow';
import { leaving, takeStep } from '#core/leaving/leaving';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { ajax } from '#core/server/ajax';
import { tellLostAnswer } from '#core/server/lostAnswer';
import type { RequestParams } from '#core/server/requestConfig';
import { listValueIn } from '#core/store/listAnswer';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { format } from '#core/values/format';
import { isEmpty } from '#core/values/kinds';
import { htmlEncode, markupOf } from '#core/values/texts';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { drawTemplate } from '#kit/views/drawTemplate';
import { finishFilter } from '#kit/views/savedViews/finishFilter';
import { addView, dropView, isNameInUse } from '#kit/views/savedViews/ownViews';
import {
  type ChangeAnswer,
  changeOutcome,
  savedViewRequests,
} from '#kit/views/savedViews/requests';
import {
  holdsRecords,
  type LoadedView,
  modulesKeyOf,
  renewFirstView,
  viewDescriptor,
} from '#kit/views/savedViews/viewsList';
import type { WidgetFrame } from '#workspace/contract/widgetFrame';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { widgetModel } from '#workspace/widgets/widgetModel';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';
import { ModalWindow } from '../windows/modalWindow';
import {
  type ArrangedView,
  frameOf,
  isChartAsSaved,
  recordsOf,
  stateOf,
  widgetIdOf,
} from './arrangedView';
import './saveAsView.css';

declare global {
  interface VqLib {
    /** Comes with the module "saveView". */
    saveAsRevert?: typeof SaveAsView;
  }
}

/** What follows when a view has loaded. */
interface Arrival {
  /** Changes the widget's record for the view, before the frame shows that. */
  prepare?(widget: WidgetRecord, loaded: LoadedView): void;
  /** Business code hears that another view comes. */
  isSwitch?: boolean;
  /** The user has just saved as this view what is on the screen. */
  isOnScreen?: boolean;
}

function tell(dialogType: string, titleKey: string, message: string): void {
  showDialog({ dialogType, title: frameworkText(titleKey), message });
}

const showSuccess = (key: string): void =>
  tell('MESSAGE', 'LBL_NUM_ALERT', VRB.getFWBundleValue(key));

/** Sends a change to the server, which may refuse it without a reason. */
const change = (params: RequestParams, finish: (answer: ChangeAnswer) => void): void =>
  ajax({
    params,
    isChange: true,
    // What stands in the rows of the list isn't saved with its view.
    sentForms: [],
    success(given) {
      const answer = given as ChangeAnswer;
      const outcome = changeOutcome(answer);
      if (outcome === 'done') finish(answer);
      else if (outcome === 'refused') showErrorWin(markupOf(answer.ERR_MESS));
      else tellLostAnswer();
    },
  });

/**
 * The latest action that has requested another view of a frame. Answers for earlier actions are not
 * shown.
 */
const latest = new WeakMap<WidgetFrame, object>();

/**
 * Saves the arrangement of a view, and shows other views of the widget. Each object serves one
 * action of the user.
 */
export class SaveAsView {
  readonly scope: ArrangedView;
  /** The widget whose view is changed, if the caller names it. */
  widID?: string;
  modalObj?: ModalWindow;
  /** The view itself may have ended when the server answers. */
  private readonly viewMd: ViewMetadata;
  private readonly frame: WidgetFrame | undefined;
  private readonly widgetId: string;
  private readonly widget: WidgetRecord;
  /** The arrangement when the window opened, since that is what the user wants to save. */
  private arrangement = '';

  constructor({ scope }: { scope: ArrangedView }) {
    this.scope = scope;
    this.viewMd = scope.md.getViewMD() ?? {};
    this.frame = frameOf(scope);
    this.widgetId = widgetIdOf(scope);
    this.widget = scope.md.md;
  }

  getWidgetId(): string {
    return this.widgetId;
  }

  saveView(): void {
    finishFilter(this.scope, () => this.askName());
  }

  private askName(): void {
    this.arrangement = stateOf(this.scope);
    const texts = {
      saveAsTitle: frameworkText('LBL_SAVEAS_TITLE'),
      saveAsPlaceHolder: frameworkText('LBL_SAVEAS_PLACEHOLDER'),
      saveAsButton: frameworkText('LBL_SAVE'),
      cancelButton: frameworkText('LBL_CANCEL'),
    };
    drawTemplate('saveAsform.vqtpl', texts, (markup) => this.applyTemplate(markup));
  }

  applyTemplate(markup: string): void {
    const settings = {
      modalClass: 'vq-modal__max',
      cssClass: 'vq-form-window',
      fullScreenInd: false,
      keepsEntries: true,
    };
    new ModalWindow({ ...settings, modalContent: $(markup.trim()), scope: this }, function () {
      (this.ref as SaveAsView).afterRender(this);
    });
  }

  afterRender(shown: ModalWindow): void {
    this.modalObj = shown;
    const element = shown.getElement();
    const input = element.find('[data-input-id="saveas"]').trigger('focus');
    listen(pageOwner, element.find('[data-button-id="cancel"]'), 'click', () => shown.hideModal());
    input.on('input', () => input.removeAttr('aria-invalid'));
    element.find('form').on('submit', (event) => {
      event.preventDefault();
      // The phone's keyboard ends a suggested word with a blank.
      const name = String(input.val()).trim();
      // Nobody could find a view without a name later.
      if (!name) {
        input.attr('aria-invalid', 'true').trigger('focus');
        return;
      }
      this.saveAs(name);
      shown.hideModal();
    });
  }

  private saveAs(name: string): void {
    const { widget, viewMd, widgetId, arrangement } = this;
    if (isNameInUse(widget, name)) {
      const text = VRB.getFWBundleValue('ERR_VIEW_NM_NT_UNIQUE');
      tell('MESSAGE', 'LBL_NUM_ALERT', format(text, htmlEncode(name)));
      return;
    }
    change(savedViewRequests.save(viewMd, widgetId, name, arrangement), (answer) => {
      if (answer.success) showSuccess('PREFERENCE_SAVE_SUCCESS');
      if (!answer.VIEW_ID) return;
      this.load(answer.VIEW_ID, answer.WIDGET_ID, {
        prepare: (widget, { VIEW_MD }) => addView(widget, VIEW_MD),
        isOnScreen: true,
      });
    });
  }

  updateRemoveView(viewId: string, action: 'update' | 'remove'): void {
    if (viewId === this.viewMd.SYSTEM_VIEW_ID) {
      const message = VRB.getFWBundleValue('WIDGET_PREFERENCE_REMOVE_ERROR_MSG');
      tell('ERROR', 'LBL_REMOVE_PREFS', message);
    } else if (action === 'update') finishFilter(this.scope, () => this.update(viewId));
    else this.confirmRemoval(viewId);
  }

  private update(viewId: string): void {
    const { viewMd, scope } = this;
    // The state of a chart holds only the customizer's changes. Without any, saving it would empty
    // the view.
    if (viewId === viewMd.VIEW_ID && isChartAsSaved(scope)) {
      showSuccess('WIDGET_PREFERENCE_UPDATE_SUCCESS_MSG');
      return;
    }
    const params = savedViewRequests.update(viewMd, scope.md.WIDGET_ID, viewId, stateOf(scope));
    change(params, (answer) => {
      showSuccess('WIDGET_PREFERENCE_UPDATE_SUCCESS_MSG');
      this.load(answer.VIEW_ID, answer.WIDGET_ID, {
        prepare: (widget, { VIEW_MD }) => renewFirstView(widget, answer.VIEW_ID, VIEW_MD),
        isSwitch: true,
        isOnScreen: true,
      });
    });
  }

  private confirmRemoval(viewId: string): void {
    const question = {
      dialogType: 'USERDEFINED',
      dialogStyle: 'OK_CANCEL',
      title: frameworkText('LBL_REMOVE_PREFS'),
      message: VRB.getFWBundleValue('WIDGET_PREFERENCE_REMOVE_WARNING_MSG'),
    };
    showDialog(question, () => this.remove(viewId));
  }

  private remove(viewId: string): void {
    const { viewMd, scope, frame } = this;
    const params = savedViewRequests.remove(viewMd, scope.md.WIDGET_ID, viewId, stateOf(scope));
    change(params, (answer) => {
      showSuccess('WIDGET_PREFERENCE_REMOVE_SUCCESS_MSG');
      if (frame) frame.viewId = '';
      this.load(answer.SYSTEM_VIEW_ID, answer.WIDGET_ID, {
        prepare: (widget, { VIEW_MD }) => dropView(widget, answer.VIEW_ID, VIEW_MD),
      });
    });
  }

  /** Shows another view of the widget. */
  afterSaveAsRevertParams({ VIEW_ID, widgetId }: { VIEW_ID: string; widgetId: string }): void {
    this.load(VIEW_ID, widgetId, { isSwitch: true });
  }

  private announceSwitch(loaded: LoadedView): void {
    const { VIEW_ID } = loaded.VIEW_MD;
    const records = holdsRecords(loaded.VIEW_MD) ? recordsOf(this.scope) : [];
    this.frame?.viewConf?.raiseEvent(VWEC.SWITCH_VIEW_CHANGE, VIEW_ID, loaded, records);
  }

  /**
   * Loads a view, and updates the list of views in the widget's own metadata, which is used the
   * next time the widget opens.
   */
  private load(viewId = '', widgetId = '', arrival: Arrival): void {
    const shownId = this.widID || this.widgetId;
    if (this.frame) latest.set(this.frame, this);
    ajax({
      params: savedViewRequests.load(this.viewMd, widgetId, viewId),
      success: (answer) => {
        const loaded = listValueIn(answer) as LoadedView;
        if (isEmpty(loaded.VIEW_MD)) {
          showErrorWin();
          return;
        }
        widgetModel.getAppMetadata(
          shownId,
          1,
          ({ md }) => {
            arrival.prepare?.(md, loaded);
            if (!this.isLatest()) return;
            this.replaceView(arrival, md, () => {
              if (arrival.isSwitch) this.announceSwitch(loaded);
              this.show({ ...viewDescriptor(md, loaded), WIDGET_ID: shownId });
            });
          },
          this,
          true,
        );
      },
    });
  }

  /**
   * The new view takes the fields along that stand in the rows of some lists. By now the user may have entered something
   * there. A view that looks like the one on the screen can wait until the widget opens again.
   */
  private replaceView({ isOnScreen }: Arrival, { VIEWS_LIST }: WidgetRecord, show: () => void) {
    const { elem } = this.scope;
    if (!isOnScreen) takeStep(show, elem, true);
    else if (leaving.holdsEntries(elem)) this.frame?.listViews?.(VIEWS_LIST);
    else show();
  }

  private isLatest(): boolean {
    return !this.frame || latest.get(this.frame) === this;
  }

  private show(view: WidgetRecord & { WIDGET_ID: string }): void {
    const modules = vq.downloadProvider.getConstant(modulesKeyOf(view.VIEW_MD));
    WUXDOWNLOADMGR.requestScripts(modules, () => {
      const { frame } = this;
      if (frame && !frame.hasEnded) frame.refreshView(view);
    });
  }
}

vq.lib.saveAsRevert = SaveAsView;
