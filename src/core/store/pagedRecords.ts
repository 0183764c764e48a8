/*
 * Takes the records out of an answer, adds them to the store and raises "load". One route serves a
 * store without a controller; the other also handles local answers and has the controller merge
 * the pages into the consolidated list. Both note the answer's unique column and additional data
 * even when it has no records, and only a page with records moves the offset of the next page.
 */
import { LOGGER } from '../log/logger';
import { EditableRecords } from './editableRecords';
import { recordsIn } from './listAnswer';
import type { StoreReader } from './storeReader';
import type { StoreRecord } from './storeRecord';

/** Reads pages of records from answers. */
export class PagedRecords extends EditableRecords {
  /**
   * If true, records grows with each page; if false, it holds just the latest one.
   */
  accumulate = true;
  completeDataCtrlDetails = false;
  declare dataReader: StoreReader;
  localDataRecords?: StoreRecord[];
  /** The offset of the next page. */
  declare start: number;

  /** Reads the server's answer if the store has no controller. */
  processData(answer: unknown): void {
    let page: unknown = [];
    this.logFailure(answer, () => {
      const root = this.dataReader.getRoot(answer);
      const records = recordsIn(root) as StoreRecord[] | undefined;
      // A root that can't be read as records, such as a non-empty text, still goes to the
      // listeners as it is.
      page = records ?? root ?? [];
      this.describeRecords(answer);
      if (records?.length) this.addPage(answer, this.addUniqueRecAttributes(records));
    });
    this.raiseEvent('load', this.records, this.additionalData, page);
  }

  /** Reads a local or a remote answer from the controller. */
  controllerProcessedData(answer: unknown, local: boolean, remote: boolean): void {
    const { dataController } = this;
    if (!dataController) return;
    let page: StoreRecord[] = [];
    this.logFailure(answer, () => {
      page = (recordsIn(this.dataReader.getRoot(answer)) ?? []) as StoreRecord[];
      if (local) this.localDataRecords = page;
      this.describeRecords(answer);
      // This leaves only the callback: the lists stay as they are, and "load" is still raised
      // below.
      if (page.length === 0) return;
      if (local) {
        this.consolidatedRecords =
          this.consolidatedRecords.length === 0
            ? page
            : dataController.dataMergeLocalOnPriority(this.consolidatedRecords, page);
      } else if (remote) {
        this.addPage(answer, page);
        // The controller gets a copy, so reordering that array can't disturb the store's own
        // pages.
        this.consolidatedRecords = dataController.dataMerging([...this.records]);
      }
      // Merging can move records, so the numbers are assigned afterwards to match the final
      // indexes.
      this.markAnew(this.consolidatedRecords);
    });
    // Two empty texts fill the places of the details, so that local and remote keep their
    // positions among the listener's arguments.
    const details = this.completeDataCtrlDetails
      ? [page, dataController.dataMerging([...page])]
      : ['', ''];
    const { consolidatedRecords, additionalData } = this;
    this.raiseEvent('load', consolidatedRecords, additionalData, ...details, local, remote);
  }

  private describeRecords(answer: unknown): void {
    this.additionalData = this.dataReader.getAdditionalData(answer);
    this.colId = this.dataReader.getUniqueColumnName(answer);
    this.uniqueColumn = this.dataReader.createAccessor(this.colId);
  }

  private addPage(answer: unknown, page: StoreRecord[]): void {
    this.dataReader.setTotalCount(this.dataReader.getTotal(answer));
    // A new array is built, so a list handed out earlier doesn't grow.
    this.records = this.accumulate ? [...this.records, ...page] : page;
    // The records must be set first, because the offset depends on their count. After two pages of
    // 20, it is 40 either way: the count of all 40, or the previous start of 20 plus the current
    // 20.
    this.start = this.nextStart();
    this.params.start = this.start;
  }

  protected nextStart(): number {
    return this.accumulate ? this.getCount() : this.start + this.getCount();
  }

  /** The store raises "load" even for an unreadable answer, so that the view stops waiting. */
  private logFailure(answer: unknown, take: () => void): void {
    try {
      take();
    } catch (error) {
      LOGGER.error('Error occured in store processing data : ', answer, error);
    }
  }
}
