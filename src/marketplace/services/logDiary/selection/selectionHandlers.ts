import { bundleText } from '#core/texts/bundleText';
import './diaryListener';
import './sampleRecords';
import type { Owner } from '#core/components/lifetime';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { loadForms } from '../../../common/forms/openForm';
import { toPreferedDate } from '../../../common/templateHelpers/dates';
import { arrivedService } from '../../chosen/arrival';
import type { ChosenService } from '../../chosen/chosenService';
import { serviceStore } from '../../serviceStore';
import { consigneeChoices, consigneesFor, nothingChosen, serviceChoices } from './choices';
import { logSheetServices, offerInConfig } from './logSheetConfig';
import { LogSheetManager } from './logSheetManager';

/** Adds the choices of service and consignee to the form's configuration, and returns the form's first values. */
function prepareForm({ order, item, consignee }: ChosenService): Record<string, string> {
  const { contract, seller, confirmed_at } = order;
  const { SELECTED_ORDER_ITEM_ID: itemId, SELECTED_CONSIGNEE_ID: consigneeId } = serviceStore;
  offerInConfig('Services_DDL', serviceChoices(order));
  offerInConfig('Consignee_Name', consigneeChoices(consigneesFor(order, itemId)));
  vq.zav.order_log_level = item?.log_level;
  return {
    Order_Number: contract?.number ?? '',
    Service_Provider: seller?.name ?? '',
    Contract_Start_Date: toPreferedDate(contract?.start_date || confirmed_at),
    Contract_End_Date: toPreferedDate(contract?.end_date || confirmed_at),
    Location: consignee?.shipping_address?.city ?? '',
    Services_DDL: itemId || nothingChosen,
    Consignee_Name: consigneeId || nothingChosen,
  };
}

/** A consignee reviews only the service for which the screen was opened. */
const showForm = (prefix: '' | 'CONSIGNEE_') =>
  async function (this: Owner): Promise<void> {
    // Otherwise the table would show the rows of an earlier visit.
    serviceStore.LOG_CYCLES_DATA = [];
    const service = await arrivedService();
    if (!service || this.hasEnded) return;
    const values = prepareForm(service);
    await loadForms();
    if (this.hasEnded) return;
    const form = new LogSheetManager().getFM(values);
    logSheetServices.diaryLogForm.fm = form;
    this.own(() => form.destroy());
    const { openInContainer } = await import('../../../common/forms/formInContainer');
    await openInContainer({
      form,
      title: bundleText('fulfilment', `${prefix}LOG_DIARY_EMPTY_VW`),
      containerId: `${prefix}LOG_DIARY_CONT`,
      config: {
        appWidget: `${prefix}LOG_DIARY_EMPTY_APP`,
        formConRenderType: 'APP',
        // The form isn't in a window, so the user can't close it.
        EXIT_ACTION: 'CUSTOM',
      },
    });
    // The form has scrolled itself into view, and so moved the screen's head out of view.
    window.scrollTo(0, 0);
    if (prefix) form.setEnabledFields(['Services_DDL', 'Consignee_Name'], false);
  };

VWEH.registerHandler('LOG_DIARY_EMPTY_APP', VWEC.WIDGET_RENDERED, showForm(''));
VWEH.registerHandler('CONSIGNEE_LOG_DIARY_EMPTY_APP', VWEC.WIDGET_RENDERED, showForm('CONSIGNEE_'));
