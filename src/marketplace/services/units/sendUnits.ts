import { htmlEncode } from '#core/values/texts';
import { widgets } from '#workspace/widgets/widgets';
import { showDialogBox } from '../../common/screens/dialogBox';
import { isViewSuccess } from '../../orders/requests/answers';
import { guardBar, showBarButtons } from '../bar/bar';
import { serviceFields } from '../chosen/chosenService';
import { rememberSent } from '../grid/sentChanges';
import { askUnits } from '../requests/askService';
import { unitModel } from './unitModel';
import type { UnitScreen } from './unitScreens';

const showError = (text?: string) =>
  showDialogBox('ERROR', 'Error', htmlEncode(text || 'Something went wrong. Please try again.'));

/** Until the user has been told how it has ended, no button of the table does anything. */
export const sendUnits = (screen: UnitScreen, buttonId: string): Promise<void> =>
  guardBar(screen.widgetId, async () => {
    const { widgetId, buttonIds, operation } = screen;
    const units = document.querySelector(`[data-widgetid="${widgetId}"] .zav-units`);
    if (!units) return;
    const model = unitModel();
    const fault = screen.findFault(units, model, buttonId);
    if (fault) {
      // The first faulty cell may lie far above the button.
      units.querySelector('.ErrMsg:not(:empty)')?.scrollIntoView({ block: 'center' });
      showError(fault);
      return;
    }
    const forgetSent = rememberSent(model);
    const fields = { ...serviceFields(), ...screen.fields(model) };
    const result = await askUnits(operation, fields, () => showError());
    if (!result) return;
    if (!isViewSuccess(result)) {
      showError(result.message);
      return;
    }
    forgetSent();
    showDialogBox('SUCCESS', 'Success', htmlEncode(result.message), () => {
      // It is the other side's turn. The next drawing shows them if it isn't.
      showBarButtons(widgetId, buttonIds, false);
      widgets.getWidget(widgetId)?.refresh();
    });
  });
