import type { Owner } from '#core/components/lifetime';
import { $ } from '#kit/document/jquery';
import { noticeIn } from '#kit/document/notices/noticeIn';
import { FailedLoad } from '#kit/widgets/failedLoad';
import { widgets } from '#workspace/widgets/widgets';
import type { LogRow } from '../../requests/records';
import { serviceStore } from '../../serviceStore';
import { LatestStep, type Step } from './latestStep';

/** Keeps the table of log rows in step with the choices above it. */
export class WeekTable {
  private readonly steps = new LatestStep();
  private shownRows?: LogRow[];
  /** The step for the latest choice. */
  private choice?: Step;
  private lacksAnswer = false;
  private failedLoad?: FailedLoad;

  constructor(
    private readonly widgetId: string,
    private readonly form: Owner,
  ) {}

  /**
   * Returns a function that tells whether an answer still counts. It doesn't after another choice, or when the user
   * has left.
   */
  watch(): () => boolean {
    const isLatest = this.steps.watch();
    return () => isLatest() && !this.form.hasEnded;
  }

  /** Loads the rows for a new choice. Without an answer the table stays empty, and `tellFailure` says why. */
  show(step: Step): Promise<void> {
    this.choice = step;
    this.lacksAnswer = false;
    this.failedLoad?.end();
    const noWeek = { AggCycleActive: '', AggCycleActiveStatus: '', LOG_CYCLES_DATA: [] };
    Object.assign(serviceStore, noWeek);
    return this.follow(this.steps.run(step));
  }

  /** Runs a load that the latest step needs. If a script of the server has started it, it is a step of its own. */
  async load(part: Step): Promise<void> {
    await (this.steps.isInside ? part() : this.show(part));
  }

  /** Runs what the latest step does with an answer. */
  goOn<Result>(part: () => Result): Result {
    return this.steps.goOn(part);
  }

  /**
   * Reloads the rows, and keeps the old ones if that fails. If no week has been found yet, this starts the search
   * again.
   */
  renew(step: Step): Promise<void> {
    const { AggCycleActive } = serviceStore;
    return this.follow(AggCycleActive ? this.steps.run(step) : this.steps.renew(step));
  }

  /** Notes that the latest choice has not got all its answers. */
  noteFailure(): void {
    this.lacksAnswer = true;
  }

  /** Says in the drawn table that its rows could not be loaded, if that is why there are none, and offers to retry. */
  tellFailure(drawn: Element): void {
    const { choice } = this;
    if (!this.lacksAnswer || !choice) return;
    drawn.querySelector('.no-data-alert')?.remove();
    this.failedLoad?.end();
    this.failedLoad = new FailedLoad(
      this.form,
      noticeIn(() => drawn),
      () => this.show(choice),
    );
    this.failedLoad.tell();
  }

  refresh(): void {
    this.shownRows = serviceStore.LOG_CYCLES_DATA;
    widgets.getWidget(this.widgetId)?.refresh();
  }

  /** Locks the table until the new rows have arrived, so that nobody edits or submits the old ones. */
  private async follow(isLatest: Promise<boolean>): Promise<void> {
    const setBusy = (isBusy: boolean) =>
      $(`[data-widgetid="${this.widgetId}"]`).prop('inert', isBusy);
    setBusy(true);
    if (!(await isLatest) || this.form.hasEnded) return;
    if (serviceStore.LOG_CYCLES_DATA !== this.shownRows) this.refresh();
    setBusy(false);
  }
}
