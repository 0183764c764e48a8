/*
 * Shows a form with the filters now in force on a header's view, and hands the user's changes back
 * to that header. Apply and the form's own submit both read the form; its result, or the order to
 * clear the filters, then passes through one closing step, which lets the header hold it back.
 * Cancel only closes the window.
 */
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import type { DialogButton } from '#kit/windows/dialogButtons';
import type { MultiViewHeader } from '../../widgets/header/headerTypes';
import { buttonBar } from '../../windows/buttonBar';
import { FrameworkWindow } from '../../windows/frameworkWindow';
import { FilterForm } from './filterForm';

/** Lets the user filter the view on show, whatever its kind. */
export class FilterWindow extends FrameworkWindow {
  /**
   * `declare` emits no field, so nothing resets what the base constructor has set.
   */
  declare mvh: MultiViewHeader;
  declare private form: FilterForm;

  constructor(settings: { mvh: MultiViewHeader }) {
    super(settings as object);
  }

  override initComponent(): void {
    const { mvh } = this;
    this.form = new FilterForm({ view: mvh.vmd ?? {}, fields: mvh.getColumnFilters() });
    this.form.on('submit', () => this.apply());
    Object.assign(this, {
      ...buttonBar(this.createButtons()),
      rawTitle: `${frameworkText('TOOLTIP_FILTER', 'Filter')}: ${mvh.getViewTitle()}`,
      modal: true,
      toolButtons: ['close'],
      width: 640,
      autoScroll: 'y',
      items: this.form,
    });
    super.initComponent();
  }

  override focus(): void {
    this.form.focus();
  }

  private createButtons(): DialogButton[] {
    return [
      {
        itemId: 'dialogBtnCancel',
        label: frameworkText('LBL_CANCEL', 'Cancel'),
        press: () => this.close(),
      },
      {
        itemId: 'filterBtnClear',
        cssClass: 'portal_neg_btn',
        label: frameworkText('LBL_CLEAR_FILTER', 'Clear'),
        // Clear does not read the form, so a wrong value in a field can't hold it up.
        press: () => this.finishWith(() => this.mvh.clearFilters()),
      },
      {
        itemId: 'filterBtnApply',
        label: frameworkText('LBL_APPLY', 'Apply'),
        press: () => this.apply(),
      },
    ];
  }

  private apply(): void {
    const fields = this.form.read();
    // A wrong value gives no fields, and the window stays open for the user to correct it.
    if (fields) this.finishWith(() => this.mvh.applyColumnFilters(fields));
  }

  /**
   * Closes the window and runs a step, unless the view has ended meanwhile. If the user would rather keep what they have
   * entered into the view, the window stays.
   */
  private finishWith(step: () => void): void {
    if (this.mvh.isDestroyed) {
      this.close();
      return;
    }
    this.mvh.replaceRecords(() => {
      this.close();
      step();
    });
  }
}

// Both names lead to the same window.
publish('vq.listview.FilterFormWin', FilterWindow);
publish('vq.view.GraphicalViewFilter', FilterWindow);
