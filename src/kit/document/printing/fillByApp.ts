import './printPages.css';

/** Another site's page lets nobody read what it holds. */
function printPagesOfOpener(): VqRoot['printPages'] | undefined {
  try {
    return (opener as typeof globalThis | null)?.vq?.printPages;
  } catch {
    return undefined;
  }
}

/**
 * Has this window filled by the app's page that opened it. Import no code of the app here: the build
 * would split what the phone's pages load into more files.
 */
export function fillByApp(step: keyof VqRoot['printPages']): void {
  const printPages = printPagesOfOpener();
  if (printPages) void printPages[step](window);
  else document.querySelector('#print-content')?.append('Open this page from the app.');
  document.querySelector('#print-icon')?.addEventListener('click', () => print());
}
