import { MessageBus } from '#core/bus/messageBus';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { drawTemplate } from '#kit/views/drawTemplate';
import type { DialogWindow } from '#workspace/contract/dialog';
import { templateFolder } from '../templateFolder';

let latest: DialogWindow | undefined;

/** Shows one of our templates in a window. Resolves when it is there. */
export async function showTemplate(title: string, file: string, data: object): Promise<void> {
  const content = document.createElement('div');
  content.innerHTML = await new Promise<string>((resolve) => {
    drawTemplate(file, data, resolve, templateFolder);
  });
  const window = new vq.Window({
    title,
    // The window would clean a text, which takes the controls out of it.
    items: content,
    buttons: [{ text: frameworkText('LBL_CLOSE', 'Close') }],
  });
  latest = window;
  await new Promise<void>((resolve) => window.show(resolve));
}

// The window would otherwise stay over the next screen when the user goes back.
MessageBus.subscribe('WORKSPACE_CHANGE', 'templateWindow', undefined, () => latest?.close());
