import { appDetailsSettled } from '#device/startUp/detailsRequest';

/** After this many milliseconds the tiles draw without the details, and ask the server instead. */
const LONGEST_WAIT = 5000;

// A user who starts on the dashboard may get there before the server has sent the name, the flags and the ratings. A
// workspace opens when its module has run, so this delays it.
await new Promise<void>((resolve) => {
  const timer = setTimeout(resolve, LONGEST_WAIT);
  void appDetailsSettled().then(() => {
    clearTimeout(timer);
    resolve();
  });
});
