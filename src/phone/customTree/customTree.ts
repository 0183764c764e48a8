/*
 * Draws forms and their nested items from a template and lets the user fold the entries and drag
 * them between lists. The config is copied onto the instance first, then the markup replaces the
 * content of renderTo, and openers and dragging are added to it. Each drag is reported through
 * onDragStart, onChange and complete, which only log unless the config brings its own. Loading the
 * module registers the class as a component and on vq.lib.
 */
import { Component } from '#core/components/component';
import { LOGGER } from '#core/log/logger';
import type { Registration } from '#core/registries/componentMap';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { apply } from '#core/values/copy';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { drawTemplate } from '#kit/views/drawTemplate';
import './customTree.css';

interface ItemNode {
  itemId: string;
  index?: number;
  children?: ItemNode[];
}

interface FormNode {
  formId: string;
  children?: ItemNode[];
}

declare global {
  interface VqComponents {
    customTree: Registration<
      { COMP: 'CUSTOMTREE' },
      ConstructorParameters<typeof CustomTree>[0],
      CustomTree
    >;
  }
  interface VqLib {
    customtree: typeof CustomTree;
  }
}

/** Only entries of this module may be dropped beside its other entries. */
const closedModule = 'c';

/**
 * The rule works one way: an entry of module c may be dropped beside any other, and two entries
 * without a module do not refuse each other.
 */
const isRefused = (item: HTMLElement, other: HTMLElement): boolean =>
  $(other).data('module') === closedModule && $(item).data('module') !== closedModule;

/** Shows forms and their items as a tree, whose entries the user can drag. */
export class CustomTree extends Component {
  /** An element or a selector. */
  declare renderTo: Element | string;
  /**
   * Only declared, because a real field would be initialised after the base constructor and wipe
   * out a value assigned during it.
   */
  declare tree: FormNode[];

  override construct(config?: object): void {
    apply(this, { renderTo: '', ...config });
    this.init();
  }

  init(): void {
    drawTemplate('vq-custom-tree.vqtpl', this, (markup) => this.render(markup));
  }

  render(markup: string): void {
    const tree = $(this.renderTo as Element)
      .empty()
      .append(markup)
      .find('.static-tree');
    addOpeners(tree);
    // Nested lists take part as well as the outermost, so an entry can change its level or its
    // form. The tree is visible before the drag code has loaded.
    void this.makeDraggable(tree.add(tree.find('ul')).get());
  }

  refresh(): void {}

  update(): void {}

  onDragStart(_event: Event, _element: HTMLElement): void {
    LOGGER.log('onDragStart');
  }

  onChange(_element: HTMLElement): void {
    LOGGER.log('onChange');
  }

  complete(_element: HTMLElement): void {
    LOGGER.log('complete');
  }

  private async makeDraggable(lists: HTMLElement[]): Promise<void> {
    const { dragLists } = await import('#kit/document/gestures/dragLists');
    dragLists(lists, {
      group: 'static-tree',
      fixed: '.clickable',
      onStart: (event, item) => this.onDragStart(event, item),
      mayDrop(item, other) {
        // The mark follows the latest answer, so it disappears over an allowed place. A drag that
        // ends on a refusal is cleaned up in onEnd.
        $(item).toggleClass('static-tree-refused', isRefused(item, other));
        return !isRefused(item, other);
      },
      onEnd: (item, isMoved) => {
        $(item).removeClass('static-tree-refused');
        if (isMoved) this.onChange(item);
        this.complete(item);
      },
    });
  }
}

/** An entry with children can be closed. */
function addOpeners(tree: JQuery): void {
  // The class clickable matches the fixed selector given to dragLists.
  tree.find('li:has(> ul)').addClass('tree-expand').prepend('<span class="tree-opener clickable">');
  // An entry starts with just one of the two classes, so toggling both swaps them.
  listen(pageOwner, tree, 'click', '.tree-opener', ({ currentTarget }) =>
    $(currentTarget).parent().toggleClass('tree-expand tree-collapse'),
  );
}

VLCR.registerCmp({ COMP: 'CUSTOMTREE' }, CustomTree);
vq.lib.customtree = CustomTree;
