import type { Row } from '../../toolkit/data/row';
import { setTip } from '../../toolkit/tips/setTip';
import { type FileLine, nameElement } from './fileList';
import { stateOf } from './fileQueue';

/** Shows a file's name, its progress, and an icon that tells its state and takes the file away. */
export class WaitingLine implements FileLine {
  readonly element = document.createElement('li');
  private readonly icon = document.createElement('button');

  constructor(
    private readonly row: Row,
    private readonly tipOf: (values: Record<string, unknown>) => string,
    private readonly isLocked: () => boolean,
  ) {
    this.icon.type = 'button';
    this.element.append(nameElement('span', row), this.icon);
    this.show();
  }

  show(): void {
    const { element, icon, row } = this;
    const state = stateOf(row);
    icon.className = `vq-file-state ux-up-icon-${state}`;
    icon.ariaLabel = `${state === 'uploading' ? 'Stop' : 'Remove'} ${row.get('fileName')}`;
    // It still tells the state of its file, so its tip has to show.
    icon.ariaDisabled = String(this.isLocked());
    setTip(icon, this.tipOf(row.data), 'vq-file-tip');
    const progress = state === 'uploading' ? (row.get('pctComplete') ?? 0) : 0;
    element.style.setProperty('--progress', `${progress}%`);
  }
}
