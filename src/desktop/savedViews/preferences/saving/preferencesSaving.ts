import { showDialog, showErrorDialog } from '#core/dialogs/dialog';
import type { RequestParams } from '#core/server/requestConfig';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import type { Flag } from '#core/values/flags';
import { format } from '#core/values/format';
import { htmlEncode, markupOf } from '#core/values/texts';
import { QMM } from '../../../widgets/multiView/multiViewModel';
import { type ChangeAnswer, ChangeSender } from '../../changeSender';
import type { ViewFields } from '../preferencesTypes';
import type { WidgetPreferences } from '../widgetPreferences';
import { isAmong, nameFault } from './nameFault';
import { NamePrompt } from './namePrompt';
import { preferencesRequests } from './preferencesRequests';

interface PreferencesAnswer extends ChangeAnswer {
  SUCCESS: string;
  /** With "Y" the view has to be drawn again at once. */
  RENDER_FLG?: Flag;
}

const isPreferencesAnswer = (answer: ChangeAnswer): answer is PreferencesAnswer =>
  Boolean((answer as Partial<PreferencesAnswer>).SUCCESS);

/**
 * Runs the actions of the window's buttons: it saves the user's settings, and deletes views. After a success it
 * updates the model and the header, and closes the window.
 */
export class PreferencesSaving {
  private readonly sender = new ChangeSender(isPreferencesAnswer);
  private viewNameWin?: NamePrompt;

  constructor(private readonly window: WidgetPreferences) {}

  saveHandler(): void {
    const { window, sender } = this;
    if (sender.isWaiting || window.validatePrefForm()) return;
    const fields = window.form.getViewFields(window.vMetaData.VIEW_MD.VIEW_DISPLAY_NM ?? '');
    this.send(preferencesRequests.save(window, fields), fields);
  }

  saveNewHandler(): void {
    if (!this.sender.isWaiting && !this.window.validatePrefForm()) this.viewNamePromptWin();
  }

  deleteViewHandler(): void {
    if (this.sender.isWaiting) return;
    if (this.window.defaultViewVal() !== 'Y') {
      this.handleDeleteView();
      return;
    }
    const keys = ['LBL_DELETE_MSG_1', `LBL_${this.window.currWidget}_DEF`, 'LBL_DELETE_MSG_2'];
    const question = {
      dialogType: 'USERDEFINED',
      dialogStyle: 'OK_CANCEL',
      title: frameworkText('LBL_WARN', 'Warning'),
      message: keys.map(VRB.getFWBundleValue).filter(Boolean).join(' '),
    };
    showDialog(question, () => this.handleDeleteView());
  }

  private handleDeleteView(): void {
    this.send(preferencesRequests.remove(this.window));
  }

  private send(params: RequestParams, fields?: ViewFields): void {
    const finish = (answer: PreferencesAnswer) => this.prefActionSuccessHandler(answer, fields);
    this.sender.send(params, finish, this.window.form.panel);
  }

  private viewNamePromptWin(): void {
    const prompt = new NamePrompt({ accept: () => this.viewNameWinOkHandler() });
    this.viewNameWin = prompt;
    this.window.signal.addEventListener('abort', () => prompt.destroy(), { signal: prompt.signal });
    prompt.show();
  }

  /** Saves the new view. The prompt for its name closes only after a success. */
  private viewNameWinOkHandler(): void {
    const { window, sender } = this;
    if (sender.isWaiting) return;
    const typed = this.viewNameWin?.getName() ?? '';
    const fault = nameFault(typed, (name) => this.isViewNameUnique(name)) ?? this.columnsFault();
    if (fault) {
      const message = format(VRB.getFWBundleValue(fault), htmlEncode(typed));
      showErrorDialog(frameworkText('LBL_ERROR', 'Error'), message);
      return;
    }
    const fields = window.form.getViewFields(typed.trim());
    this.send(preferencesRequests.saveNew(window, fields), fields);
  }

  /** Returns true if another view has the name. */
  private isViewNameUnique(name: string): boolean {
    return isAmong(this.window.form.getViewNames(), name);
  }

  /** Returns the key of a message if the view would only show the columns that are always shown. */
  private columnsFault(): string | undefined {
    return this.window.form.hasChosenColumn() ? undefined : 'SEL_ONE_COL_OTHER_THAN_MAN';
  }

  private prefActionSuccessHandler(answer: PreferencesAnswer, fields?: ViewFields): void {
    const text = VRB.getFWBundleValue(`LBL_${answer.PREF_ACTION}`);
    const message = {
      dialogType: 'MESSAGE',
      cls: 'portal_neg_btn',
      title: frameworkText('LBL_CONFIRMATION'),
      message: format(text, markupOf(answer.VIEW_DISPLAY_NM)),
    };
    showDialog(message, () => this.updateModal(answer, fields));
  }

  private updateModal(answer: PreferencesAnswer, fields?: ViewFields): void {
    const { window } = this;
    const { mvh } = window;
    this.viewNameWin?.close();
    QMM.widgetPrfChanged(answer);
    this.keepDefault(answer.VIEW_ID, fields?.IS_DEFAULT_VIEW === 'Y');
    if (mvh && !mvh.isDestroyed) mvh.doAfterPrefChange(answer);
    window.closeWin();
  }

  /**
   * Updates the default view in the list, since the answer doesn't contain it, and the window would save the old
   * choice again. If no view of the user's is the default, the system's view is.
   */
  private keepDefault(viewId: string | undefined, isDefault: boolean): void {
    const { viewsList, vMetaData } = this.window;
    const others = viewsList.filter(({ VIEW_ID }) => VIEW_ID !== viewId);
    const defaultId = isDefault
      ? viewId
      : (others.find(({ DEFAULT_VIEW_IND }) => DEFAULT_VIEW_IND === 'Y')?.VIEW_ID ??
        vMetaData.VIEW_MD.SYSTEM_VIEW_ID);
    for (const view of viewsList) view.DEFAULT_VIEW_IND = view.VIEW_ID === defaultId ? 'Y' : 'N';
  }
}
