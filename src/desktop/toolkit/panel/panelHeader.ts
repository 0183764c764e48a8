import { createPicture } from '../base/picture';
import type { Tool } from './tool';

/** The title bar: an icon, the title and the tools. It is hidden while it has neither title nor tool. */
export class PanelHeader {
  readonly element = document.createElement('header');
  /** Also the name of the panel for screen readers. */
  readonly title = document.createElement('h2');
  private readonly tools = document.createElement('div');

  constructor(
    private readonly isFixed = false,
    iconCls?: string,
  ) {
    this.element.className = 'vq-panel-header';
    this.title.className = 'vq-panel-title';
    this.tools.className = 'vq-panel-tools';
    this.element.append(this.title, this.tools);
    if (iconCls) this.element.prepend(createPicture(iconCls));
    this.fold();
  }

  setTitle(title = ''): void {
    this.title.textContent = title;
    this.fold();
  }

  addTool({ element }: Tool): void {
    this.tools.append(element);
    this.fold();
  }

  removeTool({ element }: Tool): void {
    element.remove();
    this.fold();
  }

  private fold(): void {
    const isEmpty = !this.title.textContent && !this.tools.childElementCount;
    this.element.classList.toggle('x-hidden', isEmpty && !this.isFixed);
  }
}
