import { setTimeout as wait } from 'node:timers/promises';
import { expect, it, onTestFinished } from 'vitest';
import { type Road, roads } from './bookingRoads';
import { openScreen, type UserScreen } from './marketStage';
import { pressInTurn, tapPause } from './tapPause';

const shownField = ({ page }: UserScreen, itemId: string) =>
  page.locator(`[name="${itemId}"]:visible`);

/** Returns the values of all fields on the screen. */
const entered = ({ page }: UserScreen): Promise<string[]> =>
  page
    .locator(':is(input, select, textarea):visible')
    .evaluateAll((all) => all.map((one) => (one as HTMLInputElement).value));

/** Opens the form, and types into it while its stored values are still on their way. */
async function typeAtOnce(screen: UserScreen, { door, stored, first = {} }: Road): Promise<void> {
  const release = stored && screen.server.hold(stored);
  await pressInTurn(door(screen), 'click');
  for (const [itemId, text] of Object.entries(first)) {
    await shownField(screen, itemId).fill(text);
    await shownField(screen, itemId).blur();
  }
  release?.();
  await screen.atRest();
  for (const [itemId, text] of Object.entries(first)) {
    expect(await shownField(screen, itemId).inputValue()).toBe(text);
  }
}

/** Presses the browser's back key, and stays when the app asks. */
async function stayAtForm(screen: UserScreen): Promise<void> {
  const { page, atRest } = screen;
  const typed = await entered(screen);
  // The browser reports a refused step back as an error, if the step waits for its end.
  await page.evaluate(() => void setTimeout(() => history.back()));
  const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
  await question.getByRole('button', { name: 'Cancel' }).click();
  await atRest();
  expect(await entered(screen)).toEqual(typed);
}

async function loseConnection(screen: UserScreen, road: Road): Promise<void> {
  const { cut, acknowledge, atRest } = screen;
  const typed = await entered(screen);
  const reconnect = await cut();
  await pressInTurn(road.control(screen), 'click');
  await acknowledge(road.lost ?? 'No answer has arrived');
  await atRest();
  await reconnect();
  await road.again?.(screen);
  await atRest();
  expect(await entered(screen)).toEqual(expect.arrayContaining(typed));
}

type Step = (screen: UserScreen) => Promise<unknown>;

/** The roads take turns with these. */
const waysOut: Step[] = [
  async ({ page }) => {
    const cross = page.getByRole('dialog').last().locator('.flaticon-close');
    if (await cross.isVisible()) await cross.click({ force: true });
    else await page.keyboard.press('Escape');
  },
  ({ page }) => page.evaluate(() => void document.dispatchEvent(new Event('backbutton'))),
  ({ page }) => page.evaluate('void setTimeout(() => history.back())'),
  ({ page }) => page.keyboard.press('Escape'),
];

/** Tries to leave the form, to correct it and to book again. */
async function disturb(screen: UserScreen, { control, first = {} }: Road, leave: Step) {
  const { page } = screen;
  const state = async () => [await page.getByRole('dialog').count(), await entered(screen)];
  const before = await state();
  await leave(screen);
  await wait(tapPause);
  const again = control(screen);
  // The question for a remark closes when that is sent.
  if (await again.isVisible()) await again.click({ force: true });
  expect(await state()).toEqual(before);
  for (const itemId of Object.keys(first)) {
    const locked = page.locator(`[inert] [name="${itemId}"]:visible`);
    expect(await locked.count()).toBe(await shownField(screen, itemId).count());
  }
}

/** Taps twice, and opens another screen before the answer comes. */
async function leaveWhileBooking(screen: UserScreen, road: Road, leave: Step): Promise<void> {
  const { page, server, tapTwice, acknowledge, atRest } = screen;
  const release = server.hold(road.booking);
  const booked = server.next(road.booking);
  await tapTwice(road.control(screen), async () => {
    // The check of a one-time code comes first. Who leaves during that books nothing.
    await booked;
    await disturb(screen, road, leave);
    await page.evaluate("location.hash = '#WORKSPACE_ID=NEW_SELLER_DASHBOARD'");
    await road.control(screen).waitFor({ state: 'detached' });
    release();
    await acknowledge(road.done);
    await atRest();
  });
  expect(page.url()).toContain('NEW_SELLER_DASHBOARD');
}

const turns = Object.entries(roads).map(([name, road], index) => ({
  name,
  road,
  way: waysOut[index % waysOut.length] as Step,
}));

it.each(turns)('$name is booked once, whatever comes between', async ({ road, way }) => {
  const screen = await openScreen('', { userName: road.userName, browser: road.browser });
  onTestFinished(screen.close);
  const { page, server, atRest, sent } = screen;
  await road.prepare?.(server);
  await page.evaluate((hash) => location.assign(hash), road.address);
  await atRest();
  await road.approach?.(screen);
  await typeAtOnce(screen, road);
  if (road.first) await stayAtForm(screen);
  await road.fill(screen);
  await atRest();
  await loseConnection(screen, road);
  await leaveWhileBooking(screen, road, way);
  expect(sent(road.booking)).toHaveLength(1);
  const left = page.locator('[role="dialog"], [data-item-id="load-mask"]:visible');
  expect(await left.count()).toBe(0);
});
