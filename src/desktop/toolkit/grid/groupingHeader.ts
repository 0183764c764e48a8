import { frameworkText } from '#core/texts/frameworkText';
import { id } from '#core/values/ids';

/** The class of the link that selects or deselects the rows of a group. Business code and tests look for it. */
export const groupLink = 'glink';

function createLink(): HTMLElement {
  const link = document.createElement('a');
  link.className = `${groupLink} deselected`;
  link.role = 'checkbox';
  link.ariaChecked = 'false';
  link.ariaLabel = frameworkText('LBL_SELECT_ALL', 'Select all');
  return link;
}

/** One group of a table: a line with its title, and below it the rows while it is open. */
export class GroupingHeader {
  readonly id = id();
  readonly element = document.createElement('tbody');
  readonly line = this.element.insertRow();
  private readonly cell = this.line.insertCell();
  private readonly title = document.createElement('span');
  private readonly link?: HTMLElement;

  constructor(hasLink: boolean) {
    this.line.className = 'vq-group-line';
    this.line.id = this.id;
    this.line.tabIndex = -1;
    const content = document.createElement('div');
    content.className = 'vq-group-title';
    if (hasLink) {
      this.link = createLink();
      content.append(this.link);
    }
    content.append(this.title);
    this.cell.append(content);
  }

  /** Writes the title into a cell that is so many columns wide. */
  draw(title: string, columnCount: number): void {
    this.title.textContent = title;
    this.cell.colSpan = columnCount;
  }

  open(lines: HTMLElement[]): void {
    this.close();
    this.line.ariaExpanded = 'true';
    this.element.append(...lines);
  }

  /** Takes the rows away. The line of the group isn't moved, and so keeps the focus. */
  close(): void {
    this.line.ariaExpanded = 'false';
    for (const row of [...this.element.children].slice(1)) row.remove();
  }

  /** Shows whether all rows of the group are selected. */
  markSelected(isSelected: boolean): void {
    const { link } = this;
    if (!link) return;
    link.ariaChecked = String(isSelected);
    link.classList.toggle('selected', isSelected);
    link.classList.toggle('deselected', !isSelected);
  }
}
