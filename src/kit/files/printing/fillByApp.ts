import './printPages.css';

/** A page of another site allows no access to its members. */
function printPagesOfOpener(): VqRoot['printPages'] | undefined {
  try {
    return (opener as typeof globalThis | null)?.vq?.printPages;
  } catch {
    return undefined;
  }
}

/**
 * Has this window filled by the app's page that opened it. Import no code of the app here, or the
 * build splits the scripts of the phone's pages into more files.
 */
export function fillByApp(step: keyof VqRoot['printPages']): void {
  const printPages = printPagesOfOpener();
  if (printPages) void printPages[step](window);
  else document.querySelector('#print-content')?.append('Open this page from the app.');
  document.querySelector('#print-icon')?.addEventListener('click', () => print());
}
