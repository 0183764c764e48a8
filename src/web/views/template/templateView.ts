import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import type { StoreRecord } from '#core/store/storeRecord';
import { id, PHANTOM } from '#core/values/ids';
import { isArray } from '#core/values/kinds';
import { element } from '#kit/document/element';
import { listen } from '#kit/document/listen';
import { keepInput, type Mark, markOf, positionOf } from '../shared/recordMarks';
import { drawEmpty, drawRecords } from '../shared/recordTemplate';
import { type AtElement, RecordView } from '../shared/recordView';
import { replaceContent } from '../shared/replaceContent';
import { createViewElement, viewHeading } from '../shared/viewParts';
import { createSliders, followThumbnails } from './thumbnails';
import { Zoom } from './zoom';

/** Boxes and radio buttons with this mark select the record that they belong to. */
const selecting = '[data-chk-single="true"]';

/** An answer of one record may contain others, which the template shows in its place. */
function subRecordsOf([record, ...others]: StoreRecord[]): StoreRecord[] {
  const list = record?.SUB_REC;
  return others.length === 0 && isArray(list) ? (list as StoreRecord[]) : [];
}

/** Shows each record as the template of the view's metadata says. */
export class TemplateView extends RecordView {
  declare divClass: string;
  declare private zoom: Zoom;

  override initialize(): void {
    const { md, WIDGET_ID } = this;
    this.divClass = `${WIDGET_ID}_${md.getViewId()}_TEMPLATE`;
    this.area = element('div', { class: this.divClass });
    const root = createViewElement(this);
    root.append(...viewHeading(this, { byHeader: true }), this.area);
    this.zoom = new Zoom(this, this.area);
    // These listen first, since a click that selects something doesn't count as a click on a cell.
    followThumbnails(this, root, this.zoom);
    listen(this, root, 'click', selecting, (event) => {
      event.stopImmediatePropagation();
      this.handleCheckboxRadio(event);
    });
    this.mount(root);
    if (md.getViewMD()?.FLD_AUTOLOAD_IND === 'N') {
      // Business code that prepares a view by this event expects it of every template.
      this.prepareRequest('address');
      this.loadStaticTemplate();
    } else this.ask('address');
  }

  loadData(records: StoreRecord[]): void {
    // Elements name a record by `RECORD_CURR`, and business code changes it by `REC_CURR`.
    for (const [position, record] of subRecordsOf(records).entries()) {
      const REC_ID = PHANTOM + id();
      Object.assign(record, { RECORD_CURR: position, REC_CURR: position, REC_ID });
    }
    drawRecords(this, this.templateConfig, records, (drawn) => {
      this.show(drawn);
      // The boxes are drawn anew without their ticks.
      this.removeEntireSelectedData();
      if (this.templateConfig) this.tellDrawn();
    });
  }

  /** Shows the template without values. */
  loadStaticTemplate(): void {
    drawEmpty(this, this.templateConfig, (drawn) => this.show([drawn]));
  }

  private show(drawn: DocumentFragment[]): void {
    this.zoom.close();
    replaceContent(this.area, ...drawn);
    createSliders(this.area);
  }

  /** Removes the view from the page, which ends it. */
  clearElement(): void {
    this.destroy();
  }

  protected override markOf(element: Element): Mark {
    const record = this.markedRecords[Number.parseInt(positionOf(element), 10)];
    return { ...markOf(element, this.store), record };
  }

  protected override get markedRecords(): StoreRecord[] {
    const records = this.getRecords();
    const subRecords = subRecordsOf(records);
    return subRecords.length > 0 ? subRecords : records;
  }

  override handleClick({ currentTarget }: AtElement): void {
    const { uData } = this;
    this.viewConf.raiseEvent(VWEC.CELL_CLICK, { ...this.markOf(currentTarget), uData });
  }

  override handleInputChange({ currentTarget }: AtElement): void {
    const { uData } = this;
    const { record, columnId } = this.markOf(currentTarget);
    keepInput(currentTarget, { record, columnId });
    this.viewConf.raiseEvent(VWEC.CELL_DATA_CHANGE, { record, columnId, uData });
  }

  handleCheckboxRadio({ currentTarget }: AtElement): void {
    const box = currentTarget as HTMLInputElement;
    for (const other of this.groupOf(box)) this.select(other, false);
    this.select(box, box.checked);
  }

  private select(box: Element, isChosen: boolean): void {
    const { store } = this;
    const { record } = this.markOf(box);
    if (!store || !record) return;
    const position = positionOf(box);
    if (store.getAt(position) === record) {
      if (isChosen) store.addSelectedData(position);
      else store.removeSelectedData(position);
      return;
    }
    // The store can't find a record inside another one by its position.
    record.CHECKED = isChosen;
    const id = String(store.getId(record));
    if (isChosen) store.selectedDataMap[id] = record;
    else delete store.selectedDataMap[id];
  }

  /** Selecting a radio button clears the others of its group. */
  private groupOf({ type, name }: HTMLInputElement): Iterable<Element> {
    if (type !== 'radio' || !name) return [];
    return this.area.querySelectorAll(`${selecting}[type="radio"][name="${CSS.escape(name)}"]`);
  }

  /** Business code calls this after adding such boxes. The view needs no call, since it listens above them. */
  handleSingleSelectBox(): void {}

  getSelections(): StoreRecord[] {
    return this.store?.getSelections() ?? [];
  }

  removeEntireSelectedData(): void {
    this.store?.removeEntireSelectedData();
  }

  /** Both changes of a cell look for it in the record's row of a table. */
  override setModifiedColumn(...change: Parameters<RecordView['setModifiedColumn']>): void {
    this.setGridModifiedColumn(...change);
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'TEMPLATE' }, TemplateView);
publish('vq.lib.view.TemplateView', TemplateView);
