/*
 * Shows a gallery with one large picture and a button for each record that has a text. RecordPages
 * fetches the records and hands them to loadData, which builds the whole gallery anew and starts
 * with the first picture it finds. A click leads from the entry back to its record in the store,
 * and then just the picture and the selection change, without another request.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { StoreRecord } from '#core/store/storeRecord';
import { htmlDecode } from '#core/values/texts';
import { element } from '#kit/document/element';
import { listen } from '#kit/document/listen';
import { pictureAddress } from '#kit/files/pictureAddress';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import { webRequests } from '#kit/widgets/requests/webRequests';
import { recordOf } from '../shared/recordMarks';
import { RecordPages } from '../shared/recordPages';
import { replaceContent } from '../shared/replaceContent';
import { galleryTitle } from '../shared/viewParts';
import { WebView } from '../shared/webView';
import './bannerView.css';

/** Shows the picture of one record, with an entry for each record below it. */
export class BannerView extends WebView {
  declare private root: HTMLElement;
  declare private picture: HTMLImageElement;
  declare private records: RecordPages;

  override initialize(): void {
    this.root = element('div', { class: 'content-brands' });
    this.mount(this.root);
    // The listener sits on the root, which stays while each load replaces its content. So new
    // entries need no listeners of their own.
    listen(this, this.root, 'click', '.galitems', (event) => {
      event.stopPropagation();
      this.choose(event.currentTarget);
    });
    this.records = new RecordPages(this, {
      request: viewRequest(webRequests.address, this.requestSource),
      show: (records) => this.loadData(records),
    });
  }

  reloadData(): void {
    this.records.reload();
  }

  loadData(records: StoreRecord[]): void {
    this.createBanner(records);
  }

  /** Starts with the first record that has a picture. */
  createBanner(records: StoreRecord[]): void {
    const { WIDGET_ID, md } = this;
    const id = `${WIDGET_ID}_${md.getViewId()}`;
    // Each load makes a new image, and show writes to this field, so it has to be set before show
    // is called.
    this.picture = element('img', { id: `${id}_IMG`, alt: '' });
    const menuClass = `content-menus ${id}_content-menus`;
    const menu = element('div', { id: `${id}_MENU`, class: menuClass });
    // Positions count all records, also those without an entry. With texts in records 0, 1 and 3,
    // the three buttons carry RECORD_CURR 0, 1 and 3.
    menu.append(...records.flatMap((record, position) => this.createEntry(record, position)));
    const holder = element('div', { class: 'content-image' }, this.picture);
    const gallery = element('div', { class: 'custom-gallery' }, holder, menu);
    const text = htmlDecode(this.WGT_TITLE || md.getViewTitle());
    const title = galleryTitle(`${WIDGET_ID}-title`, text);
    replaceContent(this.root, title, gallery);
    // This is -1 when no record has a picture. Then records[-1] is undefined and show hides the
    // image, while Math.max turns -1 into 0, so the entry of the first record is marked. If the
    // record in question has no entry, the query gives null and no entry is marked.
    const first = records.findIndex((record) => this.read(record, 'image'));
    this.show(records[first]);
    this.mark(menu.querySelector(`[record_curr="${Math.max(first, 0)}"]`));
  }

  /** A record without a text has no entry. */
  private createEntry(record: StoreRecord, position: number): HTMLElement[] {
    const text = this.read(record, 'string');
    // The type keeps a click from submitting a form that may stand around the gallery.
    const attributes = { type: 'button', class: 'displayinline galitems', RECORD_CURR: position };
    return text ? [element('button', attributes, text)] : [];
  }

  private choose(entry: Element): void {
    // If no record belongs to the entry, the picture stays as it was, but the entry is still
    // marked.
    const record = recordOf(entry, this.store);
    if (record) this.show(record);
    this.mark(entry);
  }

  private show(record?: StoreRecord): void {
    const address = pictureAddress(record && this.read(record, 'image'));
    // A hidden image keeps its old address and text until a record with a picture comes.
    this.picture.hidden = !address;
    if (!record || !address) return;
    this.picture.src = address;
    this.picture.alt = this.read(record, 'string');
  }

  private mark(chosen: Element | null): void {
    for (const entry of this.root.querySelectorAll('.galitems')) {
      entry.classList.toggle('galitems-selected', entry === chosen);
      // The class shows the choice to the eye, and this tells it to screen readers.
      entry.ariaPressed = String(entry === chosen);
    }
  }

  /** The metadata of a banner has one column of pictures and one of texts. */
  private read(record: StoreRecord, type: 'image' | 'string'): string {
    const { md } = this;
    // If several visible columns have the type, the first one counts.
    const column = md.getVisibleColumns().find((each) => md.getColType(each) === type);
    return htmlDecode(column && record[column.FLD_COLUMN_ID]);
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'BANNERCMP' }, BannerView);
publish('vq.lib.view.BannerCmp', BannerView);
