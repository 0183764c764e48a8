/*
 * Checks that fields which a script draws into an otherwise empty widget are guarded like those of
 * a form. The script is sent along as a module of the workspace and draws the same field and
 * button in one of three ways, depending on what it is handed. The test types, refuses to leave,
 * saves with the button and leaves again, this time without a question.
 */
import { expect, it, onTestFinished } from 'vitest';
import { widget } from '#server/builders/widgets';
import { layout, workspace } from '#server/builders/workspaces';
import { openApp } from '../app';
import { desk } from '../marketStage';
import { press, type Step } from './openForms';

/**
 * Stands between single quotes in the script below, so it must contain neither a single quote nor
 * a line break.
 */
const fields = '<input aria-label="Note"><button type="button" class="keep">Keep</button>';

/**
 * The id of the view has to match the one for which the script registers its handler, or nothing
 * is drawn.
 */
const drawn = widget('DRAWN', 'EMPTY', { view: { VIEW_ID: 'DRAWN_VIEW' } });
const other = widget('OTHER', 'EMPTY');

/** On touch screens, the function returns what the widget shows. */
const code = `
  VGH.registerHandler('DRAWN_VIEW', ({ OWNER, CONTAINER_ID }) => {
    const container = document.getElementById(CONTAINER_ID);
    if (OWNER?.appendUserContent) OWNER.appendUserContent('${fields}');
    else if (container) container.innerHTML = '${fields}';
    else return '${fields}';
  });
  document.addEventListener('click', ({ target }) => {
    if (target.matches('.keep')) vq.ajax({ params: { INPUT_ACTION: 'KEEP' }, isChange: true });
  });
`;

const openSecond = press('[role=tab]', 'Second');

it.each<[user: string, leave: Step]>([
  ['seller1', openSecond],
  ['touch1', press('.default_landing_page')],
  ['desk1', openSecond],
])(
  '%s loses what stands in the fields that a script has drawn only if they agree, or once it is saved',
  async (user, leave) => {
    // Each key becomes both the id and the shown name of a layout. The name is what `openSecond`
    // looks for on the tab.
    const layouts = Object.entries({ First: [drawn], Second: [other] }).map(([id, widgets]) =>
      layout(id, widgets, { LAYOUT_DISPLAY_NM: id }),
    );
    const { page, atRest, server, startAtHome, close } = await openApp(
      {
        widgets: [drawn, other],
        workspaces: [workspace('WS1', layouts, { WORKSPACE_LAYOUT: 'TAB' })],
        modules: { WSPACE_WS1: code },
      },
      user === 'desk1' ? desk : { hasTouch: true },
    );
    onTestFinished(close);
    // The save has to succeed, since the last part of the test depends on the text no longer
    // counting as unsaved.
    server.answer({ INPUT_ACTION: 'KEEP' }, { json: { STATUS: 'SUCCESS' } });
    await startAtHome({}, '#WORKSPACE_ID=WS1', user);
    const field = page.getByRole('textbox', { name: 'Note' });
    const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
    await field.fill('Call at noon');
    // The code that guards entries loads with the first one.
    await atRest();
    await leave(page);
    await question.getByRole('button', { name: 'Cancel' }).click();
    await atRest();
    expect(await field.inputValue()).toBe('Call at noon');
    await page.getByRole('button', { name: 'Keep' }).click();
    await atRest();
    await leave(page);
    // Waits until the field has left the page. Only then does a count of zero mean that the user
    // left without being asked.
    await field.waitFor({ state: 'detached' });
    expect(await question.count()).toBe(0);
  },
);
