/*
 * Draws one month as a table of days and reports the day that the user picks. Two days are kept
 * apart: the chosen value, and the marked day, on which keys, wheel, arrows and month list work.
 * Moves change the marked day and redraw, while a pick first asks the rules, then sets the value
 * and fires "select". Rules and holidays live on the field if there is one, else on the picker.
 * Drawing needs the table made at rendering, so earlier changes are just stored and show up then.
 */
import { datePreferences } from '#core/dates/datePreferences';
import { addMonths } from '#core/dates/daySteps';
import { frameworkText } from '#core/texts/frameworkText';
import { midnightOf } from '#forms/values/dates/dayLimits';
import { dateNames } from '#kit/views/dateNames';
import {
  type DayMarks,
  type DayRules,
  type Holidays,
  monthsBetween,
  type ParsedHolidays,
  pickerDays,
  refusalText,
} from '#kit/views/pickerDays';
import { Component, type ComponentSettings, registerType } from '../base/component';
import { Button } from '../buttons/button';
import { setTip } from '../tips/setTip';
import { dayByKey } from './dayKeys';
import { DayTable } from './dayTable';
import { createMonthArrows } from './monthArrows';
import { MonthList } from './monthList';
import './datePicker.css';

export interface DatePickerSettings
  extends ComponentSettings,
    Partial<DayRules>,
    Omit<DayMarks, 'holidayList'> {
  /**
   * Goes through setHolidayList, which stores it as holidayList on the field or the picker.
   */
  nationalHolidays?: Holidays;
  /** Today by default. */
  value?: Date;
  /** Sunday is 0. */
  firstWeekday?: number;
  /** The field whose rules and marks replace the picker's own. */
  field?: DayRules & DayMarks;
  /** Runs when the user presses Clear. Without it, the picker fires "clear". */
  clearFn?(): void;
  /** Runs at "select". */
  handler?(picker: DatePicker, day: Date): unknown;
}

/** The wheel turns to another month after so many pixels. */
const wheelStep = 50;

/** Shows a month, in which the user picks a day. */
export class DatePicker extends Component {
  declare value: Date;
  declare format: string;
  /**
   * Set this before rendering. The weekday names are made once, but each refresh reads it again
   * for the days, so a later change would put days under the wrong names.
   */
  firstWeekday?: number;
  nationalHolidays?: Holidays;
  parsedHolidayDates?: ParsedHolidays;
  field?: DatePickerSettings['field'];
  clearFn?: DatePickerSettings['clearFn'];
  handler?: DatePickerSettings['handler'];

  /** The day on which the keys work. Its month is the one on show. */
  declare private marked: Date;
  declare private title: HTMLButtonElement;
  declare private table: DayTable;
  /**
   * Sum of the wheel's pixels since the month last turned.
   */
  declare private wheelWay: number;

  constructor(settings?: DatePickerSettings) {
    super(settings);
  }

  protected override derive(_settings: object): object {
    return { format: datePreferences.getDateFormat() };
  }

  override initComponent(): void {
    super.initComponent();
    // The table finds the marked day by comparing exact times, so the time of day has to go.
    this.value = midnightOf(this.value ?? new Date());
    this.marked = this.value;
    this.wheelWay = 0;
    const { nationalHolidays, parsedHolidayDates } = this;
    if (nationalHolidays) this.setHolidayList(nationalHolidays);
    // Comes second on purpose to note: setHolidayList also writes parsed dates, so with both
    // settings given, these replace the ones derived from the list.
    if (parsedHolidayDates) this.setParsedholidaydates(parsedHolidayDates);
    if (this.handler) this.on('select', this.handler, this.scope);
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    this.element = document.createElement('div');
    this.element.classList.add('vq-date-picker');
    // The head and the month list both use the title, so it must exist before they are made.
    this.title = this.createTitle();
    this.table = new DayTable(this.firstWeekday);
    const foot = document.createElement('div');
    foot.className = 'vq-date-foot';
    this.element.append(this.createHead(), this.table.element, foot, this.createMonthList());
    this.addClearButton(foot);
    this.refresh();
    super.onRender(parent, before);
  }

  override initEvents(): void {
    super.initEvents();
    const { element, table } = this;
    // Listens on the table alone, so that keys pressed in the month list or on the buttons don't
    // move the marked day.
    this.listen(table.element, 'keydown', (event) => this.onKeyDown(event));
    this.listen(table.element, 'click', ({ target }) => {
      const day = table.dayAt(target as Element);
      if (day) this.pick(day);
    });
    // A passive listener couldn't prevent the page from scrolling in onWheel.
    this.listen(element, 'wheel', (event) => this.onWheel(event), { passive: false });
  }

  /** Gives the focus to the marked day. */
  override focus(): void {
    this.table?.focus();
  }

  getValue(): Date {
    return this.value;
  }

  /**
   * Fires no event, so a field can set the day on opening without this counting as a pick.
   */
  setValue(value: Date): void {
    this.value = midnightOf(value);
    this.moveTo(this.value);
  }

  setHolidayList(holidays: Holidays): void {
    // Times and texts are matched by their index, so both lists must keep the order of the
    // holidays.
    const midnights = holidays.map(({ date }) => midnightOf(date).getTime());
    Object.assign(this.rules, { holidayList: holidays });
    this.setParsedholidaydates([midnights, holidays.map(({ text }) => text)]);
  }

  setParsedholidaydates(parsedHolidayDates: ParsedHolidays): void {
    Object.assign(this.rules, { parsedHolidayDates });
    this.refresh();
  }

  /** Draws the days again, also after their rules have changed. */
  refresh(): void {
    const { marked, table, title, firstWeekday } = this;
    // There is no table until onRender, but initComponent may already come here through the
    // holiday setters.
    if (!table) return;
    title.textContent = dateNames(marked, { month: 'long', year: 'numeric' });
    table.element.ariaLabel = title.textContent;
    table.draw(pickerDays(marked, this.rules, { firstWeekday }), marked);
  }

  /**
   * The field replaces the picker's rules as a whole; nothing is merged. The holiday setters write
   * through this too, so with a field they change the field.
   */
  private get rules(): DayRules & DayMarks {
    return this.field ?? this;
  }

  private moveTo(day: Date): void {
    this.marked = day;
    this.refresh();
  }

  private pick(day: Date): void {
    // The keys can mark a day that the rules refuse, and its button still takes clicks, so each
    // pick is checked here.
    if (refusalText(day, this.rules) !== undefined) return;
    // The value is set before the event, so that listeners already get the new day from getValue.
    this.setValue(day);
    this.fireEvent('select', this, day);
  }

  private onKeyDown(event: KeyboardEvent): void {
    const { marked } = this;
    const next = dayByKey(event, marked);
    if (next) this.moveTo(next);
    else if (event.key === 'Enter') this.pick(marked);
    else if (event.key === ' ') this.pick(midnightOf(new Date()));
    else return;
    // Without this, Enter would also click the focused day button and pick the day twice.
    event.preventDefault();
    event.stopPropagation();
  }

  private onWheel(event: WheelEvent): void {
    event.preventDefault();
    this.wheelWay += event.deltaY;
    // Small turns add up and opposite ones cancel out. Two turns of 30 make 60, which passes 50
    // and moves one month on; the sum then restarts at 0, so the extra 10 is dropped. A single
    // turn of 200 also moves just one month.
    if (Math.abs(this.wheelWay) < wheelStep) return;
    this.moveTo(addMonths(this.marked, Math.sign(this.wheelWay)));
    this.wheelWay = 0;
  }

  private createTitle(): HTMLButtonElement {
    const title = document.createElement('button');
    title.type = 'button';
    title.className = 'x-btn-with-menu';
    setTip(title, frameworkText('LBL_CHOOSE_MONTH', 'Choose a month'));
    return title;
  }

  private createHead(): HTMLElement {
    const head = document.createElement('div');
    head.className = 'vq-date-head';
    // The marked day is read at each step, so a held arrow goes on from the month it has reached.
    const [before, after] = createMonthArrows(this, (months) =>
      this.moveTo(addMonths(this.marked, months)),
    );
    head.append(before, this.title, after);
    // A press on a button leaves the focus with the marked day.
    this.listen(head, 'mousedown', (event) => event.preventDefault());
    return head;
  }

  private createMonthList(): HTMLElement {
    const list = new MonthList(this, this.title, (month) => {
      // The list hands over the first of the chosen month. Adding the distance in months keeps the
      // day instead: from 15 March, a choice of June leads to 15 June.
      this.moveTo(addMonths(this.marked, monthsBetween(this.marked, month)));
      this.focus();
    });
    this.listen(this.title, 'click', () => list.show(this.marked));
    return list.element;
  }

  private addClearButton(foot: HTMLElement): void {
    const button = new Button({
      text: frameworkText('LBL_CLEAR', 'Clear'),
      cls: 'portal_pos_btn',
      handler: () => {
        // Neither way changes the picker's own value; that is left to clearFn or the listeners.
        if (this.clearFn) this.clearFn();
        else this.fireEvent('clear', this, this.value);
      },
    });
    button.render(foot);
    // The button is rendered straight into the foot, so the picker has to destroy it itself.
    this.own(() => button.destroy());
  }
}

registerType('datepicker', DatePicker);
