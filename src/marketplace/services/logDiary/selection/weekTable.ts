import { $ } from '#kit/document/jquery';
import { widgets } from '#workspace/widgets/widgets';
import type { LogRow } from '../../requests/records';
import { serviceStore } from '../../serviceStore';
import { LatestStep, type Step } from './latestStep';

/** Keeps the table of log rows in step with what is chosen above it. */
export class WeekTable {
  private readonly steps = new LatestStep();
  private shownRows?: LogRow[];

  constructor(
    private readonly widgetId: string,
    private readonly form: { hasEnded: boolean },
  ) {}

  /** Returns how to ask whether an answer still counts, or the user has chosen something else or left. */
  watch(): () => boolean {
    const isLatest = this.steps.watch();
    return () => isLatest() && !this.form.hasEnded;
  }

  /** Loads what the user has chosen. Without an answer the table shows no rows. */
  show(step: Step): Promise<void> {
    const noWeek = { AggCycleActive: '', AggCycleActiveStatus: '', LOG_CYCLES_DATA: [] };
    Object.assign(serviceStore, noWeek);
    return this.follow(this.steps.run(step));
  }

  /**
   * Loads once more what the table shows, and leaves it there if that fails. While no week is known yet, the
   * search for one begins again.
   */
  renew(step: Step): Promise<void> {
    const { AggCycleActive } = serviceStore;
    return this.follow(AggCycleActive ? this.steps.run(step) : this.steps.renew(step));
  }

  refresh(): void {
    this.shownRows = serviceStore.LOG_CYCLES_DATA;
    widgets.getWidget(this.widgetId)?.refresh();
  }

  /** Until the rows have come, the user can neither edit nor submit those of the earlier choice. */
  private async follow(isLatest: Promise<boolean>): Promise<void> {
    const setBusy = (isBusy: boolean) =>
      $(`[data-widgetid="${this.widgetId}"]`).prop('inert', isBusy);
    setBusy(true);
    if (!(await isLatest) || this.form.hasEnded) return;
    if (serviceStore.LOG_CYCLES_DATA !== this.shownRows) this.refresh();
    setBusy(false);
  }
}
