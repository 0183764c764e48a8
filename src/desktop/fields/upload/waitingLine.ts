import { frameworkText } from '#core/texts/frameworkText';
import type { Row } from '../../toolkit/data/row';
import { setTip } from '../../toolkit/tips/setTip';
import { type FileLine, nameElement } from './fileList';
import { fileStateOf } from './fileQueue';

/** Makes the icon for the file's type, which is the ending of its name. A theme may have a picture for the class. */
function typeIcon(row: Row): HTMLElement {
  const icon = document.createElement('span');
  const fileClass = String(row.get('fileCls') ?? '');
  icon.className = `vq-file-type ${fileClass}`.trim();
  icon.dataset.type = fileClass.replace('ux-up-file-', '');
  icon.ariaHidden = 'true';
  return icon;
}

/** Shows a file's type, its name, its progress, and an icon that tells its state and takes the file away. */
export class WaitingLine implements FileLine {
  readonly element = document.createElement('li');
  private readonly icon = document.createElement('button');

  constructor(
    private readonly row: Row,
    private readonly tipOf: (values: Record<string, unknown>) => string,
    private readonly isLocked: () => boolean,
  ) {
    this.icon.type = 'button';
    this.element.append(typeIcon(row), nameElement('span', row), this.icon);
    this.show();
  }

  show(): void {
    const { element, icon, row } = this;
    const state = fileStateOf(row);
    icon.className = `vq-file-state ux-up-icon-${state}`;
    const step =
      state === 'uploading'
        ? frameworkText('LBL_STOP', 'Stop')
        : frameworkText('LBL_REMOVE', 'Remove');
    icon.ariaLabel = `${step} ${row.get('fileName')}`;
    // It still tells the state of its file, so its tip has to show.
    icon.ariaDisabled = String(this.isLocked());
    setTip(icon, this.tipOf(row.data), 'vq-file-tip');
    const progress = state === 'uploading' ? (row.get('pctComplete') ?? 0) : 0;
    element.style.setProperty('--progress', `${progress}%`);
  }
}
