import './diaryForm.css';
import { vq } from '#core/root';
import { isArray } from '#core/values/kinds';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { FormListener, registerFormListener } from '../../../common/forms/formListener';
import { publishOperations } from '../../../common/publishOperations';
import { isRefusal } from '../../../common/requests/responseCode';
import { sendRequest } from '../../../common/requests/sendRequest';
import { checkForConsumableData } from '../../../orders/details/consumableCheck';
import { type OrderResult, readViewAnswer } from '../../../orders/requests/answers';
import { showFailure } from '../../../orders/requests/showFailure';
import { chosenService } from '../../chosen/chosenService';
import { keepServiceInStep } from '../../chosen/serviceOfStep';
import { tryAgain } from '../../errors';
import {
  type AggregateCycle,
  aggregateCycleLabel,
  type BillingCycle,
  billingCycleLabel,
  type LogRow,
  recordsIn,
} from '../../requests/records';
import { serviceStore } from '../../serviceStore';
import { currentSide } from '../../sides';
import { diaries } from '../diaries';
import {
  type Choices,
  choicesOf,
  clauseCounts,
  consigneeChoices,
  consigneesFor,
  nothingChosen,
} from './choices';
import { chosenIn, offerIn } from './formChoices';
import { type DiaryRequest, prepareParams } from './prepareParams';
import { setShownWeek } from './reload';
import { WeekTable } from './weekTable';

/** The number of log rows in one request. */
const pageSize = 500;

/** If the server has got new rows between the requests, a row may come on two pages. */
function newRows(page: LogRow[], earlier: LogRow[]): LogRow[] {
  const known = new Set(earlier.map(({ service_log_id }) => service_log_id));
  return page.filter(({ service_log_id }) => !known.has(service_log_id));
}

/** Returns the values of the store that name the aggregate cycle on the screen. */
const currentWeek = (cycleId: string) => ({
  AggCycleActive: cycleId === nothingChosen ? '' : cycleId,
  AggCycleActiveStatus: serviceStore.aggregateCycles?.[cycleId]?.wfStatus ?? '',
});

const { setUpConsumableDeliverabls } = publishOperations({
  setUpConsumableDeliverabls: (
    itemId: string,
    consigneeId: string,
    next: () => unknown,
    isWanted?: () => boolean,
  ): Promise<boolean> => {
    const contractNumber = serviceStore.SELECTED_ORDER?.contract?.number;
    return checkForConsumableData(contractNumber, itemId, consigneeId, next, isWanted);
  },
});

/**
 * Lets the user choose whose log the table below shows: the service, its consignee, the billing cycle, and the
 * aggregate cycle in it. Each choice loads the next choices, and the last one loads the log rows.
 */
export class LogDiaryListener extends FormListener {
  private readonly side = currentSide();
  private readonly table = new WeekTable(diaries[this.side].widgetId, this.fm);

  registerHandlers(): void {
    const { fm } = this;
    const onChoice = (itemId: string, follow: (key: string) => unknown) =>
      fm.registerHandler(VFEC.CHANGE, itemId, () => {
        // A choice only says what shows below, so leaving loses nothing.
        fm.model.setDataChanged(false);
        return follow(chosenIn(fm, itemId));
      });

    fm.registerHandler(VFEC.POST_FORM_RENDERER, () => this.start());
    onChoice('Services_DDL', (itemId) => this.followService(itemId));
    onChoice('Consignee_Name', (consigneeId) => this.followConsignee(consigneeId));
    onChoice('Billing_Cycle', (cycleId) =>
      this.table.show(() => this.updateAggregateCycles(fm, cycleId)),
    );
    onChoice('Aggregation_Cycle', (cycleId) => this.table.show(() => this.openCycle(cycleId)));
  }

  // Requests

  prepareParams(request: DiaryRequest) {
    return prepareParams(request);
  }

  /** Resolves after the callback has run. Before `failure` runs, the user has been told of the failure. */
  async doAjax(
    request: DiaryRequest,
    success: (answer: unknown) => unknown,
    failure?: () => unknown,
  ): Promise<void> {
    const answer = await sendRequest(this.prepareParams(request));
    await (answer === undefined ? failure?.() : success(answer));
  }

  getBillingCyclesData(
    orderItemId: string,
    consigneeId: string,
    callback: (cycles: BillingCycle[]) => unknown,
  ): Promise<void> {
    const request = { apiName: 'GET_BILLING_CYCLES', orderItemId, consigneeId };
    return this.ask(request, (result) => callback(recordsIn(result, 'getBillingCyclesData')));
  }

  getBillingValuesOBject(cycles: BillingCycle[]): Choices {
    return choicesOf(cycles, (cycle) => cycle.billing_cycle_id, billingCycleLabel);
  }

  getAggCyclesData(
    billingCycleId: string,
    callback: (cycles: AggregateCycle[]) => unknown,
  ): Promise<void> {
    const consumer = this.side.toLowerCase();
    const request = { apiName: 'GET_AGGREGATE_CYCLES', billingCycleId, consumer };
    return this.ask(request, (result) => callback(recordsIn(result, 'getAggCyclesData')));
  }

  getAggValuesOBject(cycles: AggregateCycle[]): Choices {
    return choicesOf(cycles, (cycle) => cycle.aggregate_cycle_id, aggregateCycleLabel);
  }

  /**
   * Loads the log rows of an aggregate cycle, with the contract's clauses and deductions. The seller's rows come page
   * by page. If a page fails, those before it show, unless there are older rows of all pages.
   */
  getLogCyclesData(aggregateCycleId: string, start = 0, earlier: LogRow[] = []): Promise<void> {
    const isPaged = this.side === 'Seller';
    const paging = isPaged ? { start: String(start), noOfRecords: String(pageSize) } : {};
    const request = { apiName: 'GET_LOG_CYCLES', aggregateCycleId, ...paging };
    const take = (result: OrderResult) => {
      const { data, sla_clauses, sla_document } = result;
      // After a lost request the old rows stay.
      if (data === undefined) return undefined;
      const further = newRows(recordsIn(result, 'getLogCyclesData'), earlier);
      const rows = [...earlier, ...further];
      const lacksRows = isPaged && further.length > 0 && isArray(data) && data.length >= pageSize;
      const isOffered = serviceStore.aggregateCycles?.[aggregateCycleId] !== undefined;
      if (isOffered) this.showLoaded('Aggregation_Cycle', aggregateCycleId);
      const { sla_total_amount, crac_deduction_total_amount } = result;
      if (!lacksRows || serviceStore.lacksRows || !serviceStore.LOG_CYCLES_DATA?.length) {
        Object.assign(serviceStore, {
          ...currentWeek(aggregateCycleId),
          LOG_CYCLES_DATA: rows,
          lacksRows,
          SLA: clauseCounts(rows),
          sla_clauses,
          sla_document,
          sla_total_amount,
          crac_deduction_total_amount,
        });
      }
      return lacksRows && this.getLogCyclesData(aggregateCycleId, start + pageSize, rows);
    };
    return this.table.load(() => this.ask(request, take));
  }

  showErrorMessage(message?: string): void {
    showFailure({ message }, tryAgain);
  }

  // The chain of choices

  /** Offers the billing cycles of a service, and selects the first. */
  updateBillingCycles(form: FormManager, orderItemId: string, consigneeId: string): Promise<void> {
    const offer = (cycles: BillingCycle[]) => {
      const choices = this.getBillingValuesOBject(cycles);
      offerIn(form, 'Billing_Cycle', choices, choices.keys[0]);
      return this.updateAggregateCycles(form, chosenIn(form, 'Billing_Cycle'));
    };
    return this.table.load(() => this.getBillingCyclesData(orderItemId, consigneeId, offer));
  }

  /** Offers the aggregate cycles of a billing cycle, and selects the kept one or else the first. */
  async updateAggregateCycles(
    form: FormManager,
    billingCycleId: string,
    keptId?: string,
  ): Promise<void> {
    if (!keptId) offerIn(form, 'Aggregation_Cycle');
    if (billingCycleId === nothingChosen) return this.viewLogs(form);
    const offer = (cycles: AggregateCycle[]) => {
      // After a lost request the old choices stay.
      if (keptId && cycles.length === 0) return undefined;
      const choices = this.getAggValuesOBject(cycles);
      const key = choices.keys.find((one) => one === keptId) ?? choices.keys[0];
      serviceStore.aggregateCycles = Object.fromEntries(
        cycles.map((cycle) => [String(cycle.aggregate_cycle_id), cycle]),
      );
      this.showLoaded('Billing_Cycle', billingCycleId);
      offerIn(form, 'Aggregation_Cycle', choices, key);
      return this.viewLogs(form);
    };
    return this.table.load(() => this.getAggCyclesData(billingCycleId, offer));
  }

  /** Makes the chosen aggregate cycle the current one, and loads its rows. */
  viewLogs(form: FormManager): Promise<void> {
    return this.table.load(async () => {
      const cycleId = chosenIn(form, 'Aggregation_Cycle');
      Object.assign(serviceStore, currentWeek(cycleId), { LOG_CYCLES_DATA: [] });
      if (cycleId !== nothingChosen) await this.getLogCyclesData(cycleId);
    });
  }

  refreshLogTable(): void {
    this.table.refresh();
  }

  /** Reloads the rows of the current cycle. */
  reloadRows(): Promise<void> {
    return this.table.renew(async () => {
      const { AggCycleActive } = serviceStore;
      if (AggCycleActive) await this.getLogCyclesData(AggCycleActive);
    });
  }

  /** Also reloads the aggregate cycles. The chosen one stays chosen. */
  reloadCycles(): Promise<void> {
    const { fm } = this;
    return this.table.renew(() => {
      const chosenId = chosenIn(fm, 'Aggregation_Cycle');
      return this.updateAggregateCycles(fm, chosenIn(fm, 'Billing_Cycle'), chosenId);
    });
  }

  tellFailure(drawn: Element): void {
    this.table.tellFailure(drawn);
  }

  showChoice(): void {
    const choice = this.fm.getFormView().querySelector('[name="Aggregation_Cycle"]');
    choice?.scrollIntoView({ block: 'center' });
  }

  /** A script may have loaded another month or week than the chosen one. */
  private showLoaded(itemId: string, cycleId: string): void {
    const { fm } = this;
    if (chosenIn(fm, itemId) !== cycleId) fm.model.setValue(itemId, cycleId, true);
  }

  /** The form starts with the user's choice on the screen before. */
  private start(): Promise<void> {
    const { fm } = this;
    setShownWeek(this, fm);
    const consigneeId = chosenIn(fm, 'Consignee_Name');
    offerIn(fm, 'Billing_Cycle');
    offerIn(fm, 'Aggregation_Cycle');
    return this.table.show(() =>
      consigneeId === nothingChosen
        ? this.viewLogs(fm)
        : this.updateBillingCycles(fm, chosenIn(fm, 'Services_DDL'), consigneeId),
    );
  }

  /**
   * Shows the aggregate cycle that the user has chosen. While the diary was open, a draft may have ended, or the seller
   * may have submitted it.
   */
  private openCycle(cycleId: string): Promise<void> {
    const { fm } = this;
    const isDraft = serviceStore.aggregateCycles?.[cycleId]?.wfStatus === 'DRAFT';
    return isDraft
      ? this.updateAggregateCycles(fm, chosenIn(fm, 'Billing_Cycle'), cycleId)
      : this.viewLogs(fm);
  }

  /** If a service has only one consignee, that one is chosen at once. */
  private followService(itemId: string): Promise<void> {
    const { fm } = this;
    const choices = consigneeChoices(consigneesFor(serviceStore.SELECTED_ORDER ?? {}, itemId));
    const consigneeId = choices.keys.length === 1 ? choices.keys[0] : nothingChosen;
    serviceStore.SELECTED_ORDER_ITEM_ID = itemId;
    vq.zav.order_log_level = chosenService()?.item?.log_level;
    offerIn(fm, 'Consignee_Name', choices, consigneeId);
    return this.followConsignee(chosenIn(fm, 'Consignee_Name'));
  }

  private followConsignee(consigneeId: string): Promise<void> {
    const { fm } = this;
    const itemId = chosenIn(fm, 'Services_DDL');
    serviceStore.SELECTED_CONSIGNEE_ID = consigneeId === nothingChosen ? '' : consigneeId;
    keepServiceInStep();
    fm.model.setValue('Location', chosenService()?.consignee?.shipping_address?.city ?? '');
    offerIn(fm, 'Billing_Cycle');
    offerIn(fm, 'Aggregation_Cycle');
    return this.table.show(async () => {
      if (consigneeId === nothingChosen) return this.viewLogs(fm);
      const next = () => this.updateBillingCycles(fm, itemId, consigneeId);
      if (vq.zav.order_log_level !== 'consumable_unit') return next();
      const isWanted = this.table.watch();
      const isChecked = await setUpConsumableDeliverabls(itemId, consigneeId, next, isWanted);
      if (isChecked === false && isWanted()) this.table.noteFailure();
    });
  }

  /** Passes the result on, unless it is a refusal or comes too late. */
  private ask(request: DiaryRequest, use: (result: OrderResult) => unknown): Promise<void> {
    const isWanted = this.table.watch();
    const take = (result: OrderResult) => {
      if (!isWanted()) return undefined;
      if (isRefusal(result)) return this.showErrorMessage(result.message);
      return this.table.goOn(() => use(result));
    };
    return this.doAjax(
      request,
      (answer) => take(readViewAnswer(answer)),
      () => {
        if (isWanted()) this.table.noteFailure();
        return take({});
      },
    );
  }
}

registerFormListener('DIARY_LOG_FORM', LogDiaryListener, 'vq.form.logDiaryFrm');
