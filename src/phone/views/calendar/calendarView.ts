import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import { RecordsView } from '../recordsView';
import { type DayRecord, monthContext, recordDate } from './monthContext';
import './calendarView.css';

/** Shows the widget's records on the days of a month. */
export class CalendarView extends RecordsView<DayRecord> {
  /** Any day of the current month. */
  declare month: Date;

  override initialize(): void {
    super.initialize();
    this.month = new Date();
    this.listen('click', '[data-day]', ({ currentTarget }) => {
      this.pickDay(currentTarget.dataset.day);
    });
    this.listen(
      'click',
      '[data-month-step]',
      everyTap(({ currentTarget }) => {
        this.turnMonth(Number(currentTarget.dataset.monthStep));
      }),
    );
  }

  protected override templateAddress() {
    return { file: 'calendarview.vqtpl', basePath: vq.util.getFWTemplatePath() };
  }

  protected override complete(finish: () => void): void {
    this.drawMonth(finish);
  }

  private turnMonth(step: number): void {
    this.month = new Date(this.month.getFullYear(), this.month.getMonth() + step, 1);
    // The buttons are drawn anew with the month, and the user may go on from the same one.
    this.drawMonth(() => $(this.elem).find(`[data-month-step="${step}"]`).trigger('focus'));
  }

  private drawMonth(finish?: () => void): void {
    this.draw('calendarMonth.vqtpl', monthContext(this.month, this.records), (markup) => {
      const container = $(this.elem).find('[data-item-id="calendarcontainer"]').html(markup);
      // The server's value is set as a style, so it can only be a colour.
      for (const mark of container.find('[data-color]')) {
        mark.style.backgroundColor = mark.dataset.color ?? '';
      }
      finish?.();
    });
  }

  private pickDay(day: string): void {
    const DATE = recordDate(day);
    const ofDay = this.records.filter((record) => record.DATE === DATE);
    const picked = ofDay.length > 0 ? ofDay : [{ DATE, EVENTS: [] }];
    this.viewConf.raiseEvent(VWEC.CELL_CLICK, 'DATE', picked, this.records);
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'CALENDAR' }, CalendarView);
publish('vq.view.calendarView', CalendarView);
