import { MessageBus } from '#core/bus/messageBus';
import { showErrorWin, systemErrorText } from '#core/dialogs/errorWindow';
import { plainText } from '#core/dialogs/plainText';
import { globalEvents } from '#core/events/observable';
import { vq } from '#core/root';
import { tellStartFailure } from '#device/startUp/startFailure';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import { templateModuleKeys } from '../templates/moduleKeys';

function holdsBindingTemplates(name: string): boolean {
  const [moduleId] = downloadProvider.getMergedArray(templateModuleKeys());
  return name === moduleId || name.includes(vq.util.getFWTemplatePath());
}

/** Leaves out the blanks, since a dialog may break its lines in another way. */
const lettersOf = (text: string | null = '') => text?.replace(/\s/g, '') ?? '';

function isInErrorWindow(target: Element): boolean {
  const dialog = target.closest('dialog, [role="dialog"]');
  return lettersOf(dialog?.textContent).includes(lettersOf(plainText(systemErrorText())));
}

/**
 * Tells the user of modules and templates that do not come, since their screen stays empty.
 * Without the binding's own templates there is no first screen, and no error window either.
 */
export function watchMissingFiles(): void {
  let isStarting = true;
  let isTold = false;
  MessageBus.subscribe('WIDGET_RENDERED', 'vq.startUp', undefined, () => {
    isStarting = false;
  });
  // A screen gets one window, however many files it misses. Any tap but those in the window is a new attempt.
  addEventListener('hashchange', () => {
    isTold = false;
  });
  const takeTap = ({ target }: Event) => {
    if (target instanceof Element && !isInErrorWindow(target)) isTold = false;
  };
  addEventListener('click', takeTap, true);
  globalEvents.on('filemissing', (name: string) => {
    const wasTold = isTold;
    isTold = true;
    if (isStarting && holdsBindingTemplates(name)) tellStartFailure(`${name} is missing.`);
    else if (!wasTold) showErrorWin();
  });
}
