/*
 * Checks where widgets stand, that a template shows data as text, and that equal fields in two
 * widgets do not disturb each other. Each test builds its widgets and a workspace, opens them on a
 * stage, and examines the frames that the driver locates. Positions are compared with each other
 * and not with fixed numbers, as each binding has its own measures.
 */
import type { Locator } from 'playwright-core';
import { expect, it } from 'vitest';
import { column, inlineTemplate, type Widget, widget } from '#server/builders/widgets';
import { layout, slot, workspace } from '#server/builders/workspaces';
import type { BindingDriver } from './driver';
import { hostileText, openStage, plainWidget, stacked } from './stage';

async function edgesOf(element: Locator) {
  // Playwright gives null for an element that is not visible. The error then names the element,
  // where a comparison would fail without a reason.
  const box = await element.boundingBox();
  if (!box) throw new Error(`${element} is not on the screen.`);
  return { left: box.x, right: box.x + box.width, top: box.y, bottom: box.y + box.height };
}

export function widgetCases(driver: BindingDriver): void {
  it('widgets stand in their layout, each in its frame', async () => {
    const notes = plainWidget(driver, 'W1', { VIEW_ID: 'V1', VIEW_DISPLAY_NM: 'Notes' });
    const beside = plainWidget(driver, 'W2');
    const below = plainWidget(driver, 'W3');
    // The second widget is sent to the right. The third has no position of its own, and is
    // expected on the left, under the first.
    const slots = [notes, slot(beside, { BLOCK_POSITION: 'RIGHT' }), below];
    const { startAt, frame, atRest, errors } = await openStage(driver, {
      widgets: [notes, beside, below],
      workspaces: [workspace('WS1', [layout('L1', slots, { LAYOUT_LAYOUT: 'TWO-COLUMN' })])],
      modules: {
        // Some bindings pass the element itself.
        WSPACE_WS1: `VGH.registerHandler('V1', (host) => {
          const element = document.getElementById(host.CONTAINER_ID) ?? host;
          element.innerHTML = '<p>Hello</p>';
        });`,
      },
    });
    await startAt('WS1');
    await frame('W1').getByText('Notes').waitFor();
    await frame('W1').getByText('Hello').waitFor();
    await atRest();

    // Frames can move while their content loads, so they are measured once the page is at rest.
    const first = await edgesOf(frame('W1'));
    const second = await edgesOf(frame('W2'));
    const third = await edgesOf(frame('W3'));
    expect(second.top).toBe(first.top);
    // A gap between the columns is allowed, but no overlap. If the first frame ends at 600, the
    // second may start at 600 or 616, but not at 590.
    expect(second.left).toBeGreaterThanOrEqual(first.right);
    expect(third.left).toBe(first.left);
    expect(third.top).toBeGreaterThanOrEqual(first.bottom);
    expect(errors).toEqual([]);
  });

  it('hostile text stays text in a template view', async () => {
    // Some bindings draw the template for the whole answer, and others for each record.
    const template = '<div>{{NAME}}{{#each records}}<p>{{NAME}}</p>{{/each}}</div>';
    const names = widget('W1', 'TEMPLATE', {
      view: { TEMPLATE_CONFIG: inlineTemplate(template) },
      records: [{ NAME: hostileText }],
    });
    const { startAt, frame, isHit } = await openStage(driver, {
      widgets: [names],
      workspaces: [stacked('WS1', names)],
    });
    await startAt('WS1');
    await frame('W1').getByText(hostileText).waitFor();
    expect(await isHit()).toBe(false);
  });

  // Both widgets get the same names and ids on purpose. In a browser, radio buttons with one name
  // in one form exclude each other, and a label operates the first element with its id.
  const choice = (key: string) =>
    `<input type="radio" name="size" id="size_${key}" value="${key}"><label for="size_${key}">${key}</label>`;
  const choices = `<p>${choice('Small')}${choice('Large')}</p>`;
  const records = [{ NAME: 'Chair' }];
  // Web pages draw the rows of a list with a template, and all others its columns.
  const listView = {
    TEMPLATE_CONFIG: inlineTemplate(`<tr><td>${choices}</td></tr>`),
    FLD_COLUMN_LIST: [column('NAME', 'string', { FLD_COL_TEMPLATE: inlineTemplate(choices) })],
  };

  it.each([
    ['templates', 'TEMPLATE', { TEMPLATE_CONFIG: inlineTemplate(`<div>${choices}</div>`) }],
    ['lists', 'LIST', listView],
  ])('two %s with the same fields keep their choices apart', async (_, viewType, view) => {
    // `map` returns an array of unknown length, so the type has to say that there are two.
    const [first, second] = ['W1', 'W2'].map((id) => widget(id, viewType, { view, records })) as [
      Widget,
      Widget,
    ];
    const { startAt, frame, atRest, page } = await openStage(driver, {
      widgets: [first, second],
      workspaces: [stacked('WS1', first, second)],
    });
    await startAt('WS1');
    await atRest();
    await frame('W1').getByText('Small', { exact: true }).click();
    // If the label reached into the first widget, that one would end with "size_Large" and the
    // second with nothing.
    await frame('W2').getByText('Large', { exact: true }).click();
    // Enter in a field can submit its form, which must not change the choices.
    await page.keyboard.press('Enter');
    await atRest();
    // A frame without a choice gives an empty list at once, so the comparison shows what is
    // missing. The ids must also still be those of the template.
    const chosen = await Promise.all(
      ['W1', 'W2'].map((id) =>
        frame(id)
          .locator('input[type="radio"]:checked')
          .evaluateAll((all) => all.map(({ id }) => id)),
      ),
    );
    expect(chosen).toEqual([['size_Small'], ['size_Large']]);
  });
}
