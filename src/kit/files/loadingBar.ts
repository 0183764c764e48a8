import { frameworkText } from '#core/texts/frameworkText';
import { createLoadBar } from '../document/notices/loadBar';

/** Moves a bar along the top of the page until the load has ended. The user can go on meanwhile. */
export async function showLoading<Result>(load: Promise<Result>): Promise<Result> {
  const label = frameworkText('LOADING_MSG', 'Loading');
  const bar = createLoadBar({ role: 'progressbar', 'aria-label': label });
  document.body.append(bar);
  try {
    return await load;
  } finally {
    bar.remove();
  }
}
