import { showDialog } from '#core/dialogs/dialog';
import { showErrorWin } from '#core/dialogs/errorWindow';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import type { Flag } from '#core/values/flags';
import { isSystemView } from '#kit/views/savedViews/systemView';
import { helpHandler } from '#workspace/utilities/helpPages';
import type { SavedView, WidgetRecord } from '#workspace/widgets/widgetRecords';
import type { OlderComboBox } from '../../olderForms/comboBox/olderComboBox';
import { Emitter } from '../../toolkit/base/emitter';
import { request } from '../../toolkit/requests/request';
import { QMM } from '../../widgets/multiView/multiViewModel';
import { buttonBar } from '../../windows/buttonBar';
import { FrameworkWindow } from '../../windows/frameworkWindow';
import { readAnswer } from '../changeSender';
import type { AccountGroup } from './accountGroups';
import { PreferencesForm } from './preferencesForm';
import type { EditedView, PreferencesSettings } from './preferencesTypes';
import { PreferencesSaving } from './saving/preferencesSaving';
import { defaultFlag } from './viewChoices';
import './preferences.css';

interface WidgetAnswer {
  response?: { value?: WidgetRecord & { ACC_GROUP_LIST?: AccountGroup[] | '' } };
}

class PreferencesWindow extends FrameworkWindow {
  declare cancel: () => void;

  /** Asks before the user's changes are lost, as the Cancel button does. */
  protected override escape(): void {
    this.cancel();
  }
}

/** Lets the user change a view: its columns, their order, grouping, filters and sort. */
export class WidgetPreferences extends Emitter implements PreferencesSettings {
  declare currWidget: string;
  declare vMetaData: EditedView;
  declare mvh: PreferencesSettings['mvh'];
  /** The model's own list of the widget's views. */
  declare viewsList: SavedView[];
  /** The id of the view that the user has last chosen in the window. */
  declare preView: string;
  declare accGrpList: AccountGroup[];
  declare changed: boolean;
  widjPrefWin?: FrameworkWindow;
  declare form: PreferencesForm;
  declare private saving: PreferencesSaving;
  /** The id of the view whose answer is awaited. */
  private awaited?: string;

  constructor(settings: PreferencesSettings) {
    super(settings);
  }

  override construct(settings: object): void {
    super.construct(settings);
    this.saving = new PreferencesSaving(this);
    this.init();
  }

  init(): void {
    this.preView = '';
    this.accGrpList = [];
    this.changed = false;
    this.viewsList = QMM.getViewsList(this.currWidget) ?? [];
    this.initAjaxReqforAccGrpList();
  }

  /** Loads the groups of accounts, which the model doesn't store, with the present list of views. */
  initAjaxReqforAccGrpList(): void {
    request({
      params: {
        INPUT_ACTION: 'INIT_HEADER_ACTION',
        PAGE_CODE_TYPE: 'VDF_CODE',
        PRODUCT_NAME: 'VARNEL',
        INPUT_FUNCTION_CODE: 'VSBLTY',
        INPUT_SUB_PRODUCT: 'VARNEL',
        WIDGET_ID: this.currWidget,
        __LISTVIEW_REQUEST: 'Y',
      },
      signal: this.signal,
      success: (answer) => {
        const { value } = readAnswer<WidgetAnswer>(answer).response ?? {};
        if (value) {
          this.setAccGrpList(value);
          if (value.VIEWS_LIST) QMM.setViewsList(this.currWidget, value);
          this.showPresentView();
        } else {
          showErrorWin();
          this.destroy();
        }
      },
      failure: () => this.destroy(),
    });
  }

  /** The user may have changed a saved view in another window since the list has loaded it. */
  private showPresentView(): void {
    if (this.isCustomisedView()) this.createWindowAndShow();
    else this.loadView(this.vMetaData.VIEW_MD.VIEW_ID ?? '');
  }

  setAccGrpList({ ACC_GROUP_LIST }: { ACC_GROUP_LIST?: AccountGroup[] | '' }): void {
    this.accGrpList = ACC_GROUP_LIST || [];
  }

  getAccGrpList(): AccountGroup[] {
    return this.accGrpList;
  }

  createWindowAndShow(): void {
    const { currWidget, vMetaData, viewsList, accGrpList } = this;
    const ownTitle = `LBL_${currWidget}_PREF`;
    this.form = new PreferencesForm({
      edited: vMetaData,
      views: viewsList,
      accountGroups: accGrpList,
      selectView: (selector) => this.viewSelectionHandler(selector),
    });
    const window = new PreferencesWindow({
      id: 'PREF_WINDOW_TITLE',
      title: VRB.getFWBundleValue(ownTitle) ? ownTitle : 'LBL_PREF',
      bundleKey: VRB.getFWBundleKey(),
      layout: 'fit',
      toolButtons: ['help', 'close'],
      width: 950,
      height: 475,
      modal: true,
      items: [this.form.panel],
      ...this.getBbarItems(),
      helpHandler: () =>
        void helpHandler(`Preferences_${vMetaData.VIEW_MD.SYSTEM_VIEW_ID}_Help.htm`),
      listeners: {
        destroy: () => {
          if (this.widjPrefWin === window) this.destroy();
        },
      },
    });
    window.cancel = () => this.cancelWinhandler();
    this.widjPrefWin = window;
    window.show();
    // The focus begins at the choice of the view, where the user may just have pressed a key.
    this.form.focus();
    this.changed = false;
    this.form.onChange(() => {
      this.changed = true;
    });
  }

  /** Returns the buttons. The main one saves the view or, if that can't be changed, saves it as a new one. */
  getBbarItems(): ReturnType<typeof buttonBar> {
    const { saving } = this;
    const button = (key: string, fallback: string, press: () => void, isMain = false) => ({
      itemId: key,
      cssClass: isMain ? 'portal_pos_btn' : 'portal_neg_btn',
      label: frameworkText(key, fallback),
      press,
    });
    const isOwn = !this.isCustomisedView();
    const changes = [
      button('LBL_SAVE_NEW', 'Save as new view', () => saving.saveNewHandler(), !isOwn),
      ...(isOwn
        ? [
            button('LBL_SAVE', 'Save', () => saving.saveHandler(), true),
            button('LBL_DELETE', 'Delete', () => saving.deleteViewHandler()),
          ]
        : []),
    ];
    const cancel = button('LBL_CANCEL', 'Cancel', () => this.cancelWinhandler());
    return buttonBar([...changes, cancel], changes.length);
  }

  /** Says whether the view can only be saved as a new one. */
  isCustomisedView(): boolean {
    return isSystemView(this.viewsList, this.vMetaData.VIEW_MD);
  }

  /** Opens another view. Asks first if the user's changes would be lost. */
  viewSelectionHandler(selector: OlderComboBox): void {
    const viewId = String(selector.getValue());
    if (viewId === this.preView) return;
    this.askBeforeLoss(
      () => this.loadView(viewId),
      () => this.form.showEditedView(),
    );
  }

  cancelWinhandler(): void {
    this.askBeforeLoss(() => this.closeWin());
  }

  /** Closes the window without asking. */
  closeWin(): void {
    this.widjPrefWin?.close();
  }

  /** Returns "Y" if the widget opens with the edited view. */
  defaultViewVal(): Flag | undefined {
    return defaultFlag(this.viewsList, this.vMetaData.VIEW_MD);
  }

  /** Marks the fields with errors, and says whether there are any. */
  validatePrefForm(): boolean {
    return this.form.markFaults();
  }

  protected override end(): void {
    const { widjPrefWin } = this;
    this.widjPrefWin = undefined;
    widjPrefWin?.destroy();
    super.end();
  }

  private askBeforeLoss(goOn: () => void, stay?: () => void): void {
    if (!this.changed) {
      goOn();
      return;
    }
    const question = {
      dialogType: 'USERDEFINED',
      dialogStyle: 'YES_NO',
      title: frameworkText('LBL_WARN', 'Warning'),
      message: frameworkText('LBL_CANCEL_MSG', 'Your changes will be lost. Go on?'),
    };
    showDialog(question, goOn, stay);
  }

  /** Loads a view. If the user has chosen another one meanwhile, the answer is ignored. */
  private loadView(viewId: string): void {
    this.awaited = viewId;
    const isAwaited = () => !this.hasEnded && this.awaited === viewId;
    QMM.initAjaxReq({
      params: {
        WIDGET_ID: this.currWidget,
        VIEW_ID: viewId,
        INPUT_ACTION: 'INIT_VIEW',
        // An empty value lets the page be covered, since the user has to wait.
        __LISTVIEW_REQUEST: '',
      },
      successhandler: () => {
        if (!isAwaited()) return;
        const { VIEW_MD } = QMM.getView(viewId) ?? {};
        // The view may have been deleted by somebody else.
        if (VIEW_MD) this.showView(viewId, { VIEW_MD });
        else this.keepView();
      },
      failurehandler: () => {
        if (isAwaited()) this.keepView();
      },
    });
  }

  /** If a view hasn't come, the window keeps the one before, or doesn't open. */
  private keepView(): void {
    if (this.widjPrefWin) this.form.showEditedView();
    else this.destroy();
  }

  private showView(viewId: string, view: EditedView): void {
    const { widjPrefWin: earlier } = this;
    this.preView = viewId;
    this.vMetaData = view;
    // Destroyed first, since the fields of both windows have the same ids.
    this.widjPrefWin = undefined;
    earlier?.destroy();
    this.createWindowAndShow();
  }
}

declare global {
  interface VqView {
    /** Defined by the module "saveView". */
    WidgetPreferences?: typeof WidgetPreferences;
  }
}

publish('vq.view.WidgetPreferences', WidgetPreferences);
