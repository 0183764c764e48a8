import { appDetailsLoaded, appDetailsSettled } from '#device/startUp/detailsRequest';
import { widgets } from '#workspace/widgets/widgets';

/** After this many milliseconds the tiles draw without the details, and ask the server instead. */
const LONGEST_WAIT = 5000;

/** These tiles show the user's name, rights and standing, which the server only sends with the details. */
const tilesOfUser = ['SELLER_APP', 'DISABLE_APP', 'REGISTRATION_APP', 'TEMPLATE_6_APP'];

function drawAgain(): void {
  for (const widgetId of tilesOfUser) widgets.getWidget(widgetId)?.refresh();
}

// A user who starts on the dashboard may get there before the server has sent the name, the flags and the ratings. A
// workspace opens when its module has run, so this delays it.
await new Promise<void>((resolve) => {
  const timer = setTimeout(resolve, LONGEST_WAIT);
  void appDetailsSettled().then(() => {
    clearTimeout(timer);
    resolve();
  });
});

// Details that have come in time are there before the first tile.
void appDetailsLoaded().then(drawAgain);
