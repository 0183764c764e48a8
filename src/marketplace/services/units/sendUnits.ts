import type { RequestParams } from '#core/server/requestConfig';
import { encode } from '#core/values/encoding';
import { lockPart } from '#forms/submission/lockPart';
import { widgets } from '#workspace/widgets/widgets';
import { showDialogBox, showError } from '../../common/screens/dialogBox';
import { isViewSuccess } from '../../orders/requests/answers';
import { askView } from '../../orders/requests/requests';
import { showFailure } from '../../orders/requests/showFailure';
import { serviceFields } from '../chosen/chosenService';
import { tryAgain } from '../errors';
import type { GridModel } from '../grid/recording';
import { rememberSent } from '../grid/sentChanges';
import { changeUnits } from '../requests/askService';
import { recordsIn } from '../requests/records';
import { guardBar, showBarButtons } from '../widgetBar';
import { shownVersions, unitVersions } from './shownVersions';
import { unitModel } from './unitModel';
import { type Unit, unitsOperation } from './unitRecords';
import type { UnitScreen } from './unitScreens';

/** Returns whether a colleague has sent the units of a service since the user has got these versions. */
async function areSentElsewhere(
  screen: UnitScreen,
  service: RequestParams,
  versions: string,
): Promise<boolean> {
  const result = await askView('SERVICES_VIEW', unitsOperation, service, () => {});
  const units = recordsIn<Unit>(result ?? {}, 'units');
  const [unit] = units;
  return unit !== undefined && (!screen.canSave(unit.wfStage) || unitVersions(units) !== versions);
}

/** Resolves with false if the changes could not be stored. The user has been told so then. */
async function areUnitsStored(screen: UnitScreen, model: GridModel): Promise<boolean> {
  const { widgetId, buttonIds, operation } = screen;
  const forgetSent = rememberSent(model);
  const service = serviceFields();
  // If the user has opened another service meanwhile, a refresh would lose the changes there.
  const isStillOpen = () => encode(serviceFields()) === encode(service);
  const versions = shownVersions();
  const fields = {
    ...service,
    ...screen.fields(model),
    ...(versions && { unit_versions: versions }),
  };
  // After a lost answer the table isn't reloaded, since that would remove what the user has entered.
  const result = await changeUnits(operation, fields);
  if (!result) return false;
  if (!isViewSuccess(result)) {
    showFailure(result, tryAgain);
    // Nobody can save what the user has entered any more then, so the table shows what the colleague has sent.
    if ((await areSentElsewhere(screen, service, versions)) && isStillOpen()) {
      widgets.getWidget(widgetId)?.refresh();
    }
    return false;
  }
  forgetSent();
  showDialogBox('SUCCESS', 'Success', result.message, () => {
    if (!isStillOpen()) return;
    // Now the other side has to act. If that is wrong, the next drawing shows the buttons again.
    showBarButtons(widgetId, buttonIds, false);
    widgets.getWidget(widgetId)?.refresh();
  });
  return true;
}

/** Sends the changes. The buttons of the table are locked until the user has seen the result. */
export const sendUnits = (screen: UnitScreen, buttonId: string): Promise<void> =>
  guardBar(screen.widgetId, async () => {
    const selector = `[data-widgetid="${screen.widgetId}"] .zav-units`;
    const units = document.querySelector<HTMLElement>(selector);
    if (!units) return;
    const model = unitModel();
    const fault = screen.findFault(units, model, buttonId);
    if (fault) {
      showError(fault);
      return;
    }
    // After a successful save the table reloads, and anything entered meanwhile would be lost.
    const release = lockPart(units);
    if (!(await areUnitsStored(screen, model))) release();
  });
