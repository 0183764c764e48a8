/*
 * Checks that entries in the nodes of an org chart survive a redraw for another width, and that
 * the user is asked before a refresh from the menu discards them. The chart is built from a
 * template with one input per person, and the app is opened with this widget in a single
 * workspace. A refresh by code, by contrast, empties the input without waiting for an answer.
 */
import { expect, it, onTestFinished } from 'vitest';
import { button, column, inlineTemplate, widget } from '#server/builders/widgets';
import { layout, workspace } from '#server/builders/workspaces';
import { openApp } from '../app';
import { press } from './openForms';

const person = (id: string, NAME: string, children: object[] = []) => ({
  id,
  data: { NAME },
  children,
});

const JSON_STRING = JSON.stringify([{ title: 'NAME', expandIntialy: 'Y', isSearchable: 'Y' }]);

const chart = widget('O1', 'ORG', {
  additionalData: { JSON_DATA: { JSON_STRING } },
  records: [person('1', 'Asha', [person('2', 'Vikram'), person('3', 'Farah')])],
  view: {
    FLD_TOOLS_LIST: 'refresh,gear',
    TEMPLATE_ID: 'TARGETS',
    TEMPLATE_CONFIG: inlineTemplate('<input class="target">'),
    FLD_COLUMN_LIST: [column('NAME')],
    FLD_BBAR_BUTTONS: { POSITIVE_BUTTONS: [button('SAVE')] },
  },
});

it.each([
  ['seller1', '[data-item-id="portlet_moreTool"]', '[data-item-id="portlet_refreshTool"]:visible'],
  ['touch1', '.toolsIcon', '.toolTipMenu button:has-text("Refresh")'],
])(
  '%s loses what stands in the nodes of an org chart only if they agree',
  async (user, menu, refresh) => {
    const app = await openApp(
      { widgets: [chart], workspaces: [workspace('WS1', [layout('LAYOUT1', [chart])])] },
      { viewport: { width: 700, height: 800 } },
    );
    onTestFinished(() => app.close());
    const { page, atRest } = app;
    await app.startAtHome({}, '#WORKSPACE_ID=WS1', user);
    const targets = page.locator('.target');
    await targets.first().waitFor();
    await atRest();
    // With three persons in the chart, the index 1 takes the second input, so a redraw that
    // restores just the first one would be noticed.
    await targets.nth(1).fill('12');

    // The chart is drawn anew for the other width.
    await page.setViewportSize({ width: 400, height: 800 });
    // The pause gives the redraw time to begin; atRest alone could return before it.
    await page.waitForTimeout(600);
    await atRest();
    expect(await targets.nth(1).inputValue()).toBe('12');

    const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
    await press(menu)(page);
    await press(refresh)(page);
    await question.getByRole('button', { name: 'Cancel' }).click();
    await question.waitFor({ state: 'hidden' });
    expect(await targets.nth(1).inputValue()).toBe('12');

    await page.evaluate("vq.widgets.getWidget('O1').refresh()");
    await expect.poll(() => targets.nth(1).inputValue()).toBe('');
  },
);
