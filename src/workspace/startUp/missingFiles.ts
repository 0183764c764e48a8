import { MessageBus } from '#core/bus/messageBus';
import { showErrorWin, systemErrorText } from '#core/dialogs/errorWindow';
import { plainText } from '#core/dialogs/plainText';
import { globalEvents } from '#core/events/observable';
import { followPresses } from '#core/events/presses';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { newVersionText, offerNewVersion } from '#core/startup/newVersion';
import { tellStartFailure } from '#device/startUp/startFailure';
import { downloadProvider } from '#metadata/moduleLoading/downloadProvider';
import { preferences } from '#metadata/preferences/preferences';
import { templateModuleKeys } from '../templates/moduleKeys';

function holdsBindingTemplates(name: string): boolean {
  const [moduleId] = downloadProvider.getMergedArray(templateModuleKeys());
  return name === moduleId || name.includes(vq.util.getFWTemplatePath());
}

/** The layout comes in one file with the rest of the first screen. */
const hasLayout = (): boolean =>
  Boolean(VLCR.findCmp({ CONFIG: 'APPLICATION_LAYOUT', LAYOUT: preferences.getLayout() }));

/** Removes the blanks, because a dialog may break its lines differently. */
const lettersOf = (text: string | null = '') => text?.replace(/\s/g, '') ?? '';

function isInErrorWindow(target: Element): boolean {
  const shown = lettersOf(target.closest('dialog, [role="dialog"]')?.textContent);
  const texts = [plainText(systemErrorText()), newVersionText()];
  return texts.some((text) => shown.includes(lettersOf(text)));
}

/**
 * Tells the user about modules and templates that cannot be loaded, since their screen stays empty.
 * Without the layout there is no first screen, and without the binding's own templates no error
 * window either. Then the app cannot start.
 */
export function watchMissingFiles(): void {
  let isStarting = true;
  let isTold = false;
  let isOffered = false;
  const startAnew = () => {
    isTold = isOffered = false;
  };
  const offerOnce = () => {
    if (!isOffered) offerNewVersion();
    isOffered = true;
  };
  MessageBus.subscribe('WIDGET_RENDERED', 'vq.startUp', undefined, () => {
    isStarting = false;
  });
  // A screen shows only one window, however many files are missing. Any tap outside the window
  // counts as a new attempt.
  addEventListener('hashchange', ({ oldURL, newURL }) => {
    // A screen that opens adds its layout to the address, which is no step of the user's.
    if (!newURL.startsWith(`${oldURL}&`)) startAnew();
  });
  followPresses(({ type, target }) => {
    if (type === 'click' && target instanceof Element && !isInErrorWindow(target)) startAnew();
  });
  // The window raises this when the page lacks a part of its build, or gets that of another.
  addEventListener('outdated', offerOnce);
  globalEvents.on('filemissing', (name: string) => {
    const wasTold = isTold;
    isTold = true;
    if (isStarting && (!hasLayout() || holdsBindingTemplates(name))) {
      tellStartFailure(`${name} is missing.`);
    } else {
      if (!wasTold) showErrorWin();
      offerOnce();
    }
  });
}
