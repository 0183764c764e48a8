import { page } from '#core/server/page';
import { whileSessionRuns } from './runningSession';

const { documentElement: root } = document;

/** Without a connection, the user would wait for a blank page. In milliseconds. */
const longestBlank = 5000;

/** A hidden page loses its place. */
let scrolledTo: [number, number] = [0, 0];

function show(): void {
  root.hidden = false;
  scrollTo(...scrolledTo);
}

/**
 * After a step back, the browser may show this page again as it was. Its user may have logged out on another page of the
 * server since, so it stays hidden until the server has told. If the session has ended, the page loads anew for whoever is
 * signed on.
 */
addEventListener('pagehide', ({ persisted }) => {
  if (!persisted || root.hidden) return;
  scrolledTo = [scrollX, scrollY];
  root.hidden = true;
});

addEventListener('pageshow', ({ persisted }) => {
  if (!persisted) return;
  // The user can leave this page once more, and is then asked about entries.
  page.isGoingOn = false;
  whileSessionRuns(show, page.reload, longestBlank);
});
