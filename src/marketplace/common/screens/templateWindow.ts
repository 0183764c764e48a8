import { MessageBus } from '#core/bus/messageBus';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { drawTemplate } from '#kit/views/drawTemplate';
import type { DialogWindow, DialogWindowConfig } from '#workspace/contract/dialog';
import { templateFolder } from '../templateFolder';
import { noteScreen } from './noteScreen';

export interface TemplateWindow {
  window: DialogWindow;
  /** The element with the drawn template. It is removed together with the window. */
  content: HTMLElement;
}

let latest: DialogWindow | undefined;

/** Shows one of our templates in a window, and closes an earlier one. Resolves when the window is there. */
export async function openTemplate(
  file: string,
  data: object,
  config: DialogWindowConfig,
): Promise<TemplateWindow> {
  const isStillHere = noteScreen();
  const content = document.createElement('div');
  content.innerHTML = await new Promise<string>((resolve) => {
    drawTemplate(file, data, resolve, templateFolder);
  });
  // As a text the markup would be cleaned, and lose its controls.
  const window = new vq.Window({ ...config, items: content });
  latest?.close();
  latest = window;
  await new Promise<void>((resolve) => window.show(resolve));
  // Callers know that the back key may close the window at once.
  if (!isStillHere()) window.close();
  return { window, content };
}

/** Shows one of our templates for reading. */
export async function showTemplate(title: string, file: string, data: object): Promise<void> {
  const buttons = [{ text: frameworkText('LBL_CLOSE', 'Close') }];
  await openTemplate(file, data, { title, buttons });
}

// The window would otherwise stay over the next screen when the user goes back.
MessageBus.subscribe('WORKSPACE_CHANGE', 'templateWindow', undefined, () => latest?.close());
