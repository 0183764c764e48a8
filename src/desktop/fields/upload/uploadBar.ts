import { frameworkText } from '#core/texts/frameworkText';
import '../../toolkit/bars/toolbar';
import type { Item } from '../../toolkit/base/container';
import { Button } from '../../toolkit/buttons/button';
import { BrowseButton } from './browseButton';

export interface BarSettings {
  /** The id of the button that starts an upload, which only some panels have. */
  startId: string;
  hasStart: boolean;
  /** Has the extensions that the form accepts. */
  formats: string;
  removeAllText: string;
  stopAllText: string;
  removeAllIconCls: string;
  stopIconCls: string;
  add(button: BrowseButton): void;
  start(): void;
  /** Removes all files, or stops them while they are on their way. */
  clear(): void;
}

/** The buttons of an upload panel. The one that adds comes first, and the one that removes all files last. */
export class UploadBar {
  readonly addButton: BrowseButton;
  readonly startButton: Button;
  private readonly clearButton: Button;

  constructor(private readonly settings: BarSettings) {
    const { startId, hasStart, formats, removeAllIconCls, removeAllText } = settings;
    const { add, start, clear } = settings;
    this.addButton = new BrowseButton({
      text: frameworkText('LBL_ADD_FILES', 'Add Files'),
      iconCls: 'flaticon-add',
      formats,
      handler: () => add(this.addButton),
    });
    this.startButton = new Button({
      id: startId,
      text: frameworkText('LBL_UPLOAD', 'Upload'),
      disabled: true,
      hidden: !hasStart,
      handler: start,
    });
    this.clearButton = new Button({
      iconCls: removeAllIconCls,
      tip: removeAllText,
      handler: clear,
    });
  }

  get items(): Item[] {
    return [this.addButton, this.startButton, { xtype: 'filler' }, this.clearButton];
  }

  show(state: { uploading: boolean; takesInput: boolean; hasFiles: boolean }): void {
    const { uploading, takesInput, hasFiles } = state;
    const { stopIconCls, stopAllText, removeAllIconCls, removeAllText } = this.settings;
    this.addButton.setDisabled(uploading || !takesInput);
    this.clearButton.setDisabled(!takesInput || !hasFiles);
    if (uploading) this.clearButton.setIcon(stopIconCls, stopAllText);
    else this.clearButton.setIcon(removeAllIconCls, removeAllText);
  }
}
