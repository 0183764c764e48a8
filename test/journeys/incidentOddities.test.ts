/*
 * Drives a browser through two unusual incident journeys. The first puts text made by `attack`
 * into fields that other users fill in, opens the screens that show them, and expects the text
 * unchanged and `window.hit` unset. The second enters and leaves the incident workspace repeatedly
 * and compares the requests with the visits. A test must assign the shared `stage` before it uses
 * `widget`, `details` or `openTab`, which read it when they are called.
 */
import { afterEach, expect, it } from 'vitest';
import { openIncidents } from './incidentStage';
import { expectNoLeftovers } from './leftovers';
import { attack, expectTexts } from './marketStage';

const at = '2026-03-09T12:00:00+05:30';

let stage: Awaited<ReturnType<typeof openIncidents>>;

afterEach(() => stage.close());

const widget = (id: string) => stage.page.locator(`[data-widgetid="${id}"]`);
const details = () => widget('INCIDENT_MULTI_APP_MOB');

async function openTab(name: string): Promise<void> {
  await details().getByRole('tab', { name }).tap();
  await stage.atRest();
}

it('what others have written stays text on all screens of an incident', async () => {
  stage = await openIncidents('#WORKSPACE_ID=INCIDENT_WS', [], {
    userName: 'admin1',
    facts: {
      REASON: attack('reason'),
      INCIDENT_DESC: attack('description'),
      RAISED_AGAINST_ROLE: 'SELLER',
      SELLER_NAME: attack('seller'),
      MAKER_ROLE: 'BUYER',
      INCIDENT_STATUS: 'SCNSENT',
      ACTION_TAKEN: 'WATCHLIST',
      notice: { subject: attack('subject'), message: `Explain this.${attack('notice')}`, at },
      thread: [
        {
          type: 'SHOW_CAUSE',
          message: attack('response'),
          by: attack('officer'),
          role: 'ADMIN',
          at,
          to: ['RAISED_AGAINST'],
        },
      ],
    },
  });
  const { page, server, field, acknowledge, atRest } = stage;

  await widget('INCIDENT_MASTER_APP')
    .getByText(`501 - ${attack('reason')}`)
    .tap();
  await stage.button('Got it').tap();
  await expectTexts(details(), ...['reason', 'description', 'seller'].map(attack));
  await stage.button('View').tap();
  await expectTexts(page.locator('.popover'), 'Explain this.', 'Team Zav');

  await openTab('Responses');
  await expectTexts(details(), ...['response', 'officer'].map(attack), 'addressed to');

  await openTab('Attachments');
  await stage.button('Add Attachment').tap();
  // The file name is user text too. It has to appear unchanged in the message after the upload and
  // again in the tab.
  const name = `${attack('file')}.pdf`;
  const file = { name, mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') };
  await page.locator('input[type=file]').setInputFiles(file);
  await field('ATT_UPLOAD_BTN').tap();
  await acknowledge(`Attachment ${name} uploaded successfully.`);
  await expectTexts(details(), name);

  await openTab('Details');
  await field('RESPONSE_BTN').tap();
  await field('RESPONSE_MESSAGE').fill('Hello');
  const json = { responseCode: 'FAIL', message: `Too late.${attack('message')}` };
  // The refusal is set up before the tap on the submit button, so it is what that tap gets.
  server.answer({ INPUT_ACTION: 'RESPOND_INCIDENT' }, { json });
  await field('RESPOND_SUBMIT_BTN').tap();
  await acknowledge('Too late.');
  // The refusal leaves the response window open with its text, so the test closes it before it
  // moves on.
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).tap();

  // When the user comes back from an incident, the tab that they had left opens.
  await page.evaluate(
    "vq.zav.autoLoad = true; location.hash = '#WORKSPACE_ID=SELLER_ADMIN_WS&tabId=2'",
  );
  await expectTexts(widget('WATCH_LIST_APP'), `Seller: ${attack('seller')}`);
  await atRest();
  // This comes last, after the page has come to rest, so that a script started by one of the
  // earlier screens would have had time to set `window.hit`.
  expect(await page.evaluate('window.hit')).toBeUndefined();
});

it('visits leave nothing behind, and each asks for its incident once', async () => {
  stage = await openIncidents('#WORKSPACE_ID=OFFERS_WS', ['INCIDENT_MASTER_APP'], {
    userName: 'seller1',
  });
  const { page, sent, errors } = stage;
  await page.evaluate("vq.setLogEnable(false); document.cookie = 'incident_visited=true'");
  // `expectNoLeftovers` decides how often the visit runs, so the visits are counted here. Five
  // visits, for example, must have caused exactly five requests for the details.
  let visits = 0;
  await expectNoLeftovers(stage, async () => {
    await page.evaluate("location.hash = '#WORKSPACE_ID=INCIDENT_WS'");
    await widget('INCIDENT_MASTER_APP').getByText('501 - ').tap();
    await details().getByText('Public works').waitFor();
    await details().getByRole('tab', { name: 'Responses' }).tap();
    await details().getByText('Asha Rao').waitFor();
    await details().getByRole('tab', { name: 'Attachments' }).tap();
    await stage.button('Add Attachment').waitFor();
    // A visit ends on the workspace where the first one began, so the states that are compared are
    // alike.
    await page.evaluate("location.hash = '#WORKSPACE_ID=OFFERS_WS'");
    await page.getByRole('link', { name: 'Office chair' }).waitFor();
    visits++;
  });
  expect(sent({ INPUT_ACTION: 'INCIDENT_VIEW_DETAIL' })).toHaveLength(visits);
  expect(errors).toEqual([]);
}, 240_000);
