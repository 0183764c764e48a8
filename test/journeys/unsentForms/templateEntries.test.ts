/*
 * Checks when text typed into a template that the server sends survives, for a phone account, a
 * touch account and the desk. Both tests build widgets and workspaces, open the app on them,
 * prepare the server's answer to KEEP, fill the fields, and then refresh or leave. As long as a
 * field holds something unsaved, the way out has to raise the question, and Cancel has to keep the
 * text. Once the save that covers the fields has gone through, the same way out runs without a
 * question. The steps build on each other's page state, so the order and the waits for rest
 * matter.
 */
import type { Page } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { inlineTemplate, widget } from '#server/builders/widgets';
import { layout, workspace } from '#server/builders/workspaces';
import { openApp } from '../app';
import { desk } from '../marketStage';
import { press, type Step } from './openForms';

/**
 * The two records give a field and a Keep button each, in rows 0 and 1. "Keep all" and "Open"
 * stand outside the loop and so in no row, which is how one click can count for a single record
 * and another for the whole template.
 */
const parcels = widget('PARCELS', 'TEMPLATE', {
  view: {
    FLD_TOOLS_LIST: 'refresh',
    TEMPLATE_CONFIG: `<select aria-label="Shown"><option>All</option><option>New</option></select>
    {{#each records}}
      <p data-row-index="{{@index}}">
        <input aria-label="{{GOODS}}"><button data-single-click="true" data-column-id="KEEP">Keep {{GOODS}}</button>
      </p>
    {{/each}}
    <button data-single-click="true" data-column-id="KEEP">Keep all</button>
    <button data-single-click="true" data-column-id="OPEN">Open</button>`,
  },
  records: [{ GOODS: 'Lamps' }, { GOODS: 'Chairs' }],
});
const other = widget('OTHER', 'TEMPLATE', {
  view: {
    TEMPLATE_CONFIG: '<button data-single-click="true" data-column-id="KEEP">Call</button>',
  },
  records: [{}],
});
/**
 * Runs in the page as the workspace's business code. Both widgets share one handler, so "Call" in
 * OTHER and "Keep all" in PARCELS send the very same request. The widget and the row of the button
 * are all that tells the saves apart.
 */
const code = `
  const follow = (column) =>
    column === 'OPEN'
      ? vq.launch({ widgetId: 'OTHER' })
      : vq.ajax({ params: { INPUT_ACTION: 'KEEP' }, isChange: true });
  for (const id of ['PARCELS', 'OTHER']) VWEH.registerHandler(id, VWEC.CELL_CLICK, follow);
`;
/**
 * The keys serve as the layouts' ids and display names, and the first user leaves by pressing the
 * tab named "Second". OTHER stands beside PARCELS in the first tab, so that its button can be
 * pressed while the fields are filled.
 */
const tabs = { First: [parcels, other], Second: [other] };

const refreshOnPhone = async (page: Page) => {
  await press('[data-item-id="portlet_moreTool"]')(page);
  await press('[data-item-id="portlet_refreshTool"]:visible')(page);
};
const refreshOnTouch = async (page: Page) => {
  await press('.toolsIcon')(page);
  await press('.toolTipMenu button', 'Refresh')(page);
};

// Each row pairs an account with its own way to leave and its own way to refresh, because the two
// user interfaces have different controls for both.
it.each<[user: string, leave: Step, refresh: Step]>([
  ['seller1', press('[role=tab]', 'Second'), refreshOnPhone],
  ['touch1', press('.default_landing_page'), refreshOnTouch],
])(
  "%s loses what stands in the fields of a server's template only if they agree, or once it is saved",
  async (user, leave, refresh) => {
    const layouts = Object.entries(tabs).map(([id, widgets]) =>
      layout(id, widgets, { LAYOUT_DISPLAY_NM: id }),
    );
    const { page, atRest, server, startAtHome, close } = await openApp(
      {
        widgets: [parcels, other],
        workspaces: [workspace('WS1', layouts, { WORKSPACE_LAYOUT: 'TAB' })],
        modules: { WSPACE_WS1: code },
      },
      { hasTouch: true },
    );
    // Registered right after opening, so that the app is closed even when a later expectation
    // fails.
    onTestFinished(close);
    server.answer({ INPUT_ACTION: 'KEEP' }, { json: { STATUS: 'SUCCESS' } });
    await startAtHome({}, '#WORKSPACE_ID=WS1', user);
    const field = (name: string) => page.getByRole('textbox', { name });
    const save = async (name: string) => {
      // Names match in part and without regard to case unless they are exact.
      await page.getByRole('button', { name, exact: true }).first().click();
      await atRest();
    };
    const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
    await field('Lamps').waitFor();
    await atRest();
    const filter = page.getByLabel('Shown');
    await filter.selectOption('New');
    await refresh(page);
    // The list falls back to "All" only when the template is drawn anew. A question about the
    // changed choice would hold the refresh up and let this poll run out, so the choice alone must
    // not raise one.
    await expect.poll(() => filter.inputValue()).toBe('All');
    await atRest();
    await field('Lamps').fill('7');
    await field('Chairs').fill('12');
    // Opens OTHER in a window, saves from there and closes the window again, so that the loop
    // below can leave from the first tab as before.
    const saveInWindow = async () => {
      await save('Open');
      const window = page.getByRole('dialog').filter({ hasText: 'Call' });
      for (const name of ['Call', 'Close']) {
        await window.getByRole('button', { name }).click();
        await atRest();
      }
    };
    // The buttons belong to another widget, to one in a window, and to another row.
    for (const step of [refresh, () => save('Call'), saveInWindow, () => save('Keep Lamps')]) {
      await step(page);
      if (step !== refresh) await leave(page);
      await question.getByRole('button', { name: 'Cancel' }).click();
      await atRest();
      expect(await field('Chairs').inputValue()).toBe('12');
    }
    // This button stands in no row, so its save covers both fields.
    await save('Keep all');
    await leave(page);
    // The count below does not wait for anything. The field has to be gone first, or a zero could
    // merely mean that the app had not reacted yet.
    await field('Lamps').waitFor({ state: 'detached' });
    expect(await question.count()).toBe(0);
  },
);

/** The desk draws a template for one record, and leaves its buttons to business code. */
const deskParcels = widget('PARCELS', 'TEMPLATE', {
  view: {
    FLD_TOOLS_LIST: 'refresh',
    TEMPLATE_CONFIG: inlineTemplate(`<p>
      <input aria-label="{GOODS}">
      <input type="radio" name="way" value="air" checked aria-label="{GOODS} by air">
      <input type="radio" name="way" value="sea" aria-label="{GOODS} by sea">
      <button class="keep">Keep {GOODS}</button>
    </p>`),
  },
  records: [{ GOODS: 'Lamps' }, { GOODS: 'Chairs' }],
});
/**
 * One listener on the window serves the buttons of both records. The request does not name the
 * record, so the app has to tell from the click which one was saved.
 */
const deskCode = `addEventListener('click', ({ target }) => {
  if (target.matches('.keep')) vq.ajax({ params: { INPUT_ACTION: 'KEEP' }, isChange: true });
});`;

it("the desk asks before it drops what stands in the fields of a server's template, until each record is saved", async () => {
  const workspaces = ['WS1', 'WS2'].map((id) =>
    workspace(id, [layout(`${id}_LAYOUT`, [deskParcels])]),
  );
  const { page, atRest, server, startAtHome, close } = await openApp(
    { widgets: [deskParcels], workspaces, modules: { WSPACE_WS1: deskCode } },
    desk,
  );
  onTestFinished(close);
  server.answer({ INPUT_ACTION: 'KEEP' }, { json: { STATUS: 'SUCCESS' } });
  await startAtHome({}, '', 'desk1');
  // Without the exact match, "Chairs" would also find "Chairs by air" and "Chairs by sea".
  const field = (name: string) => page.getByLabel(name, { exact: true });
  const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
  const refresh = async () => {
    await press('[aria-label="More"]')(page);
    await press('[role=menuitem]', 'Refresh')(page);
  };
  await field('Lamps').fill('7');
  await field('Chairs').fill('12');
  await field('Chairs by sea').check();
  const keep = (goods: string) => page.getByRole('button', { name: `Keep ${goods}` }).click();
  // The last step saves Lamps and then refreshes. Chairs still holds 12, so the question has to
  // come although one record is already saved.
  for (const step of [refresh, press('[role=tab]', 'WS2'), () => keep('Lamps').then(refresh)]) {
    await atRest();
    await step(page);
    await question.getByRole('button', { name: 'Cancel' }).click();
    expect(await field('Chairs').inputValue()).toBe('12');
  }
  // Both records name their radio buttons "way". Choosing sea for Chairs must not clear air for
  // Lamps, as it would if the two formed one group.
  expect(await field('Lamps by air').isChecked()).toBe(true);
  // Lamps was saved in the loop, so with this save no record is left with unsaved text.
  await keep('Chairs');
  await atRest();
  await refresh();
  // The empty field proves that the refresh really drew the template again, and the count after it
  // that nobody was asked.
  await expect.poll(() => field('Chairs').inputValue()).toBe('');
  expect(await question.count()).toBe(0);
});
