/*
 * Shows nested records as a tree and tells the user when a load fails or brings nothing. A reload
 * puts up the mask and has the loader fill the root; the loader's events steer the notice of a
 * failure, and its callback removes the mask and decides about the note. The loader refers back to
 * the tree, since it finds the columns for the labels through the tree's owner.
 */
import { plainText } from '#core/dialogs/plainText';
import { publish } from '#core/registries/publish';
import type { RequestParams } from '#core/server/requestConfig';
import { frameworkText } from '#core/texts/frameworkText';
import { noticeIn } from '#kit/document/notices/noticeIn';
import { noDataText } from '#kit/views/viewTexts';
import { FailedLoad } from '#kit/widgets/failedLoad';
import { registerType } from '../../toolkit/base/component';
import type { Container } from '../../toolkit/base/container';
import { Tree, type TreeSettings } from '../../toolkit/tree/tree';
import { TreeNode, type TreeNodeSettings } from '../../toolkit/tree/treeNode';
import type { ViewSettings } from '../view';
import { RecordTreeLoader, type RecordTreeLoaderSettings } from './recordTreeLoader';
import './recordTree.css';

export interface RecordTreeSettings extends Omit<TreeSettings, 'loader' | 'root'> {
  /** The root, or its settings. */
  root?: TreeNode | TreeNodeSettings;
  /** Fields of each request. */
  params?: RequestParams;
  dataUrl?: string;
  requestMethod?: string;
  /** The data of all records that have others below them. */
  defaultDataConfig?: object;
  /** A loader, or the settings of one. */
  loader?: RecordTreeLoader | RecordTreeLoaderSettings;
}

/** Shows the records of a widget, or of a script in a panel of its own, as a tree. */
export class RecordTree extends Tree {
  override owner?: Container & Partial<Pick<ViewSettings, 'viewConf'>>;
  declare loader: RecordTreeLoader;
  params?: RequestParams;
  dataUrl?: string;
  requestMethod?: string;
  defaultDataConfig?: object;
  declare private note: HTMLElement;
  declare private failedLoad: FailedLoad;

  constructor(settings: RecordTreeSettings) {
    super(settings as TreeSettings);
  }

  override initComponent(): void {
    if (!(this.root instanceof TreeNode)) {
      // Given settings come last, so they can replace the id and the expanded state. Without a
      // root the spread adds nothing.
      this.root = new TreeNode({ id: 'root', expanded: true, ...(this.root as object) });
    }
    this.loader = this.createLoader();
    this.addClass('vq-record-tree');
    super.initComponent();
    const showNotice = noticeIn(() => this.body);
    this.failedLoad = new FailedLoad(this, showNotice, () => this.reload());
    // The loader fires "answer" before it reads one. An earlier failure is therefore over by then,
    // and a new one can still be told.
    this.listen(this.loader, 'answer', () => this.failedLoad.end());
    this.listen(this.loader, 'loadexception', () => this.failedLoad.tell());
    this.listen(this.loader, 'treeDataIndicator', (isMissing: boolean) =>
      this.datahandler(isMissing),
    );
  }

  override afterRender(): void {
    // The callback of reload() sets note.hidden, so the note has to exist before a load can end.
    this.note = document.createElement('div');
    this.note.className = 'vq-view-text';
    this.note.textContent = plainText(noDataText(this.owner?.viewConf?.VIEW_MD ?? {}));
    this.note.hidden = true;
    this.body.append(this.note);
    super.afterRender();
  }

  override reload(): void {
    this.mask(frameworkText('LOADING_MSG'));
    this.loader.load(this.root, () => {
      this.unmask();
      // An empty list leaves 0 nodes and no failure, so the note shows. After a failure the notice
      // speaks instead, and the note stays hidden.
      this.note.hidden = this.isDataAvailable() || this.failedLoad.isTold;
    });
  }

  /** The records from before are outdated, too. */
  datahandler(isMissing: boolean): void {
    // The loader throws right after this event and doesn't get as far as replacing the nodes, so
    // the old ones would stay.
    if (isMissing) this.root.replaceChildren([]);
  }

  isDataAvailable(): boolean {
    // The root itself doesn't count, even if it is on show.
    return this.root.childNodes.length > 0;
  }

  /**
   * A finished loader keeps its own address and fields, and those of the tree are not used. For
   * mere settings the tree's values are defaults that they can override, while explorertree comes
   * last so that it is always this tree.
   */
  private createLoader(): RecordTreeLoader {
    const { loader, dataUrl, requestMethod, params, defaultDataConfig } = this;
    if (loader instanceof RecordTreeLoader) {
      loader.explorertree = this;
      return loader;
    }
    return new RecordTreeLoader({
      url: dataUrl,
      requestMethod,
      baseParams: params,
      defaultDataConfig,
      ...(loader as RecordTreeLoaderSettings | undefined),
      explorertree: this,
    });
  }
}

registerType('quorvel-tree', RecordTree);
publish('vq.treeview.Tree', RecordTree);
