import type { Owner } from '#core/components/lifetime';
import { type ListValue, readListValue } from '#core/store/listAnswer';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';
import { listen } from '../document/listen';
import { controlsIn } from '../document/markup/controls';
import { drawTemplate } from '../views/drawTemplate';
import type { HierarchyNode, TreeNode } from '../views/hierarchy';
import { isEntitled, notEntitledText } from '../views/viewTexts';
import './tree.css';

const slideTime = 500;
const toggles = '[data-item-id="vq-tree_toggle"]';

/** A view with a tree. Business code reads and calls some of these members, too. */
interface TreeView extends Owner {
  listViewMD: ViewMetadata;
  treeData?: TreeNode;
  /** Stores the root as `treeData`, with everything that the tree needs of the nodes. */
  getHashmap(root: HierarchyNode): void;
  buildTree(markup: string): void;
  /** Shows a text of a bundle instead of the tree. */
  showText(text: string): void;
  showNoData(): void;
}

/** Shows or hides the lists below a node. The time of the animation is in milliseconds. */
type Slide = (toggle: Element, isOpen: boolean, time: number) => void;

/** Draws the tree of a view as a nested list, whose levels open and close. */
export class TreeDrawing {
  constructor(
    private readonly element: HTMLElement,
    private readonly slide: Slide,
    private readonly view: TreeView,
  ) {
    listen(view, element, 'click', toggles, (event) => {
      const toggle: Element = event.currentTarget;
      this.fold(toggle, toggle.matches('.flaticon-expand'), slideTime);
    });
  }

  /** Draws the first record with all that is below it, unless the widget's record says that the user may not see it. */
  draw(value: ListValue<HierarchyNode>, widget: WidgetRecord): void {
    const { view } = this;
    const { records, additionalData } = readListValue(value);
    const [root] = records;
    if (!isEntitled(widget, additionalData)) view.showText(notEntitledText(view.listViewMD));
    else if (!root) view.showNoData();
    else {
      view.getHashmap(root);
      const build = view.whileAlive((markup: string) => view.buildTree(markup));
      drawTemplate('treeView.vqtpl', view.treeData, build);
    }
  }

  /** Folds all levels below the root. */
  close(): void {
    for (const toggle of controlsIn(this.element, toggles)) this.fold(toggle, false, 0);
  }

  private fold(toggle: Element, isOpen: boolean, time: number): void {
    toggle.classList.toggle('flaticon-collapse', isOpen);
    toggle.classList.toggle('flaticon-expand', !isOpen);
    toggle.setAttribute('aria-expanded', String(isOpen));
    this.slide(toggle, isOpen, time);
  }
}
