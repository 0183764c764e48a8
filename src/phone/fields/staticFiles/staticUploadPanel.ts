/*
 * Turns a stored value into one button for each file and reports taps on them. Setting a value
 * normalises it, keeps the result in `files` and redraws the whole list; reading the value or its
 * view data uses that array, not the page. A single listener on the control serves the buttons,
 * which are replaced with each new value.
 */
import '../static/staticField.css';
import './staticUploadPanel.css';
import './vq-staticuploadpanel.vqtpl';
import type { CheckRules, Verdict } from '#forms/checks/judge';
import { VFEC } from '#forms/formEvents';
import { judgeFiles } from '#forms/uploads/judgeFiles';
import { type ShownFile, shownFiles } from '#forms/values/texts/shownFiles';
import { screenViewData } from '#forms/values/texts/shownText';
import { listen } from '#kit/document/listen';
import { FormElements } from '../base/formElements';
import { registerField } from '../base/registerField';

const fileClass = 'vq-static-uploadpanel_file';

function createEntry(
  { filename, attachmentRefNumber, typeClass }: ShownFile,
  id = '',
): HTMLElement {
  // A `bdi` keeps a right-to-left filename from reordering the text around it.
  const [entry, name] = [document.createElement('button'), document.createElement('bdi')];
  // A button without this type would submit a form element around it.
  entry.type = 'button';
  entry.id = id;
  entry.className = `${fileClass} ${typeClass}`.trim();
  entry.dataset.reference = attachmentRefNumber;
  name.textContent = filename;
  entry.append(name);
  return entry;
}

/** Lists stored files. A tap on one raises CLICK with its reference. */
export class StaticUploadPanel extends FormElements {
  declare private files: ShownFile[];

  override massageFieldSpecificMD(): void {
    // `declare` creates no value, so this gives the readers an empty list until one is set.
    this.files = [];
  }

  override generateFieldSpecificEvents(): void {
    listen(this.drawing, this.control, 'click', `.${fileClass}`, (event) => {
      // A tap may land on the inner name, which has no reference, so it is read from the button.
      this.raiseFormEvent(VFEC.CLICK, event.currentTarget.dataset.reference);
    });
  }

  override getFieldValue(): Omit<ShownFile, 'typeClass'>[] {
    return this.files.map(({ filename, attachmentRefNumber }) => ({
      filename,
      attachmentRefNumber,
    }));
  }

  override setFieldValue(value: unknown): void {
    this.files = shownFiles(value);
    // Ids match files by position. Those without a reference all ask for the name 'file'.
    const ids = this.pageIds.ofEach(this.files.map((file) => file.attachmentRefNumber || 'file'));
    const entries = this.files.map((file, index) => createEntry(file, ids[index]));
    this.control[0]?.replaceChildren(...entries);
  }

  override getScreenViewData(): unknown {
    return screenViewData(this.files, this);
  }

  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    // Judges the value passed in, which may differ from the files on show.
    const names = shownFiles(value).map(({ filename }) => filename);
    return judgeFiles(names, rules);
  }

  override formatValue(value: unknown): unknown {
    return value;
  }

  /** A file can be opened whether or not its item is editable. */
  override showState(): void {}
}

registerField('vq.lib.StaticUploadPanel', StaticUploadPanel, ['vq-staticuploadpanel']);
