/*
 * Builds a modal window that stores a grid's arrangement as a new view or over an existing one, or
 * removes a view. The action given at construction picks the title, the contents and the request.
 * A press of the first button runs submit, which checks the form, reads the grid and hands a
 * request to the sender. The answer goes through finishWith to followChange, which updates the
 * list of views and the widget; the message that follows also closes the window.
 */
import { showDialog } from '#core/dialogs/dialog';
import { showErrorWin } from '#core/dialogs/errorWindow';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { encode } from '#core/values/encoding';
import type { DialogButton } from '#kit/windows/dialogButtons';
import { helpHandler } from '#workspace/utilities/helpPages';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';
import { OlderFormPanel } from '../../olderForms/base/olderFormPanel';
import '../../olderForms/label/olderLabel';
import { validateFields } from '../../olderForms/submission/validateFields';
import '../../olderForms/text/olderTextField';
import type { Item } from '../../toolkit/base/container';
import type { GridPanel } from '../../toolkit/grid/gridPanel';
import { forgetArrangement } from '../../widgets/header/headerPreferences';
import type { MultiViewHeader } from '../../widgets/header/headerTypes';
import { buttonBar } from '../../windows/buttonBar';
import { FrameworkWindow } from '../../windows/frameworkWindow';
import { ChangeSender } from '../changeSender';
import { arrangementOf } from './arrangement';
import { dialogRequest, type PreferenceAction } from './dialogRequest';
import { followChange, isStateAnswer, type StateAnswer } from './followChange';

export interface WidgetPreferenceSettings {
  mvh: MultiViewHeader;
  prefAction: PreferenceAction;
  /** The id of the view, by default that of the one on show. */
  viewId?: string;
}

/** The title of the dialog, which is also the text of its button. */
const titleKeys: Record<PreferenceAction, string> = {
  PREF_SAVE_ACTION: 'LBL_SAVE_PREFS',
  PREF_UPDATE_ACTION: 'LBL_UPDATE_PREFS',
  PREF_DELETE_ACTION: 'LBL_REMOVE_PREFS',
};

/**
 * The id doubles as the key under which submit reads the typed name, so the two have to change
 * together.
 */
const nameField: Item = {
  xtype: 'quorvel-textfield',
  id: 'VIEW_DISPLAY_NM',
  fieldLabel: 'LBL_PREFS_NAME',
  required: true,
  validationType: 'alphaNumeric',
  allowSpaces: true,
  maxLength: 40,
};

const textOf = (key: string): Item => ({
  xtype: 'quorvel-label',
  rawText: VRB.getFWBundleValue(key),
});

/**
 * These are functions so that the texts are looked up when a window is built, not when the module
 * loads.
 */
const contents: Record<PreferenceAction, () => Item> = {
  PREF_SAVE_ACTION: () => nameField,
  PREF_UPDATE_ACTION: () => textOf('WIDGET_PREFERENCE_UPDATE_INFO_MSG'),
  PREF_DELETE_ACTION: () => textOf('WIDGET_PREFERENCE_REMOVE_WARNING_MSG'),
};

const showNotSaved = (): void =>
  showErrorWin(VRB.getFWBundleValue('WIDGET_PREFERENCE_SAVE_ERROR_MSG'));

/** Saves the user's arrangement of a grid, as a new view or in place of one, or removes a view. */
export class WidgetPreference extends FrameworkWindow {
  declare mvh: MultiViewHeader;
  declare prefAction: PreferenceAction;
  declare viewId: string;
  /** The record of the view that is on show when the dialog opens. */
  private shown?: WidgetRecord;
  private grid?: GridPanel;
  declare private form: OlderFormPanel;
  declare private sender: ChangeSender<StateAnswer>;

  /**
   * Creating an instance also opens the window, so callers need no call of show.
   */
  constructor(settings: WidgetPreferenceSettings) {
    super(settings as object);
    this.show();
  }

  override initComponent(): void {
    const { mvh, prefAction } = this;
    this.shown = mvh.getSelectedViewMd();
    // An empty id counts as none here. The record has to be read first, because shownId is derived
    // from it.
    this.viewId ||= this.shownId;
    this.grid = mvh.getGridCmp() as GridPanel | undefined;
    // The guard lets the sender recognise an answer by its SUBMIT_SUCCESS of "Y". Each window has
    // its own sender, whose isWaiting holds back further presses in submit.
    this.sender = new ChangeSender(isStateAnswer);
    this.form = new OlderFormPanel({
      id: 'widgetPreferencesFormPanelId',
      bundleKey: VRB.getFWBundleKey(),
      border: false,
      items: [contents[prefAction]()],
    });
    // Buttons, title and form are put on the instance before the base method runs. The form has to
    // exist by then, since it is the only item.
    Object.assign(this, buttonBar(this.getButtons(), 1), {
      id: 'windowWidgetPreferences',
      title: titleKeys[prefAction],
      modal: true,
      toolButtons: ['help', 'close'],
      width: 360,
      items: [this.form],
    });
    super.initComponent();
  }

  /** Gives the focus to the field for the name, if there is one. */
  override focus(): void {
    const [field] = this.form.getForm().items;
    if (field) field.focus();
    else super.focus();
  }

  override helpHandler(): void {
    void helpHandler('Preferences_General_help.htm');
  }

  getButtons(): DialogButton[] {
    return [
      {
        itemId: 'preferenceBtnSubmit',
        label: frameworkText(titleKeys[this.prefAction]),
        press: () => this.submit(),
      },
      {
        itemId: 'preferenceBtnClose',
        cssClass: 'portal_neg_btn',
        label: frameworkText('LBL_CLOSE', 'Close'),
        press: () => this.askToClose(),
      },
    ];
  }

  /**
   * Falls back to an empty string if no view is selected or its record has no metadata, so
   * comparisons with other ids still work.
   */
  private get shownId(): string {
    return this.shown?.VIEW_MD?.VIEW_ID ?? '';
  }

  /**
   * Asks whatever the action is, even if nothing was typed. The fallback also applies when the
   * bundle returns an empty text.
   */
  private askToClose(): void {
    const question = {
      dialogType: 'USERDEFINED',
      dialogStyle: 'YES_NO',
      title: frameworkText('LBL_CONFIRMATION'),
      message: VRB.getFWBundleValue('CANCEL_CONFIRMATION') || 'Close without saving?',
    };
    showDialog(question, () => this.close());
  }

  /**
   * The check for a waiting request comes first, so a second press neither validates again nor
   * sends the change twice.
   */
  private submit(): void {
    const form = this.form.getForm();
    const values = form.getValues();
    if (this.sender.isWaiting || !validateFields(values) || !form.isValid()) return;
    const state = this.readState();
    // A removal may go on without a state. If the grid has been destroyed, an update stops here
    // with a message, while a removal passes undefined on and dialogRequest turns it into an empty
    // string.
    if (!state && this.prefAction !== 'PREF_DELETE_ACTION') {
      // An empty state would overwrite the saved view.
      showNotSaved();
      return;
    }
    // For an update or a removal the form has no name field, so the name is blank; dialogRequest
    // uses it only for a new view.
    const change = {
      widgetId: this.mvh.removeIdSuffix(),
      systemViewId: this.mvh.findSystemViewId(this.shown),
      viewId: this.viewId,
      name: String(values.VIEW_DISPLAY_NM ?? '').trim(),
      state: state && encode(state),
    };
    this.sender.send(dialogRequest(this.prefAction, change), (answer) => this.finishWith(answer));
  }

  /** Reads the state of the grid, and raises the grid's event for it. */
  private readState(): object | undefined {
    // The event is raised before the request is sent, and for a removal too, but not when there is
    // no state to read.
    const { grid, shown } = this;
    const state = arrangementOf(grid, shown);
    if (state) grid?.fireEvent('statechange', grid);
    return state;
  }

  /** Drops the grid's stored state, since that belongs to the earlier view. */
  private finishWith(answer: StateAnswer): void {
    const { mvh: header, grid, viewId, shownId } = this;
    // After a long wait, the user may have closed the dialog and gone on.
    const isLeft = header.selectedView !== shownId;
    // If V1 is on show and the window was opened for V2, isShown is false, so removing V2 leaves
    // the widget on V1.
    const key = followChange(answer, { header, viewId, isShown: viewId === shownId, isLeft });
    // Without a success flag the window stays open and the grid's stored state is kept, so the
    // user can try again.
    if (!key) {
      showNotSaved();
      return;
    }
    forgetArrangement(grid);
    this.confirm(key);
  }

  private confirm(key: string): void {
    const message = {
      dialogType: 'USERDEFINED',
      dialogStyle: 'OK',
      closeIconRequired: true,
      title: frameworkText('LBL_CONFIRMATION'),
      message: VRB.getFWBundleValue(key),
    };
    showDialog(message, () => this.close());
  }
}

publish('vq.view.widgetPreference', WidgetPreference);
