import { frameworkText } from '#core/texts/frameworkText';
import { element } from '#kit/document/element';
import '#kit/styles/loadBar';

/** Moves a bar along the top of the page until the load has ended. The user can go on meanwhile. */
export async function showLoading<Result>(load: Promise<Result>): Promise<Result> {
  const parts = [1, 2, 3].map(() => element('div', { class: 'sidebar-bar' }));
  const label = frameworkText('LOADING_MSG', 'Loading');
  const bar = element(
    'div',
    { class: 'sidebar-load-bar', role: 'progressbar', 'aria-label': label },
    ...parts,
  );
  document.body.append(bar);
  try {
    return await load;
  } finally {
    bar.remove();
  }
}
