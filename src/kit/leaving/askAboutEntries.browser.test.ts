/*
 * Checks which entries still count as unsaved after an answer from the server. Real presses and
 * typing set the latest press, and the tests then hand an answer to the standing form themselves.
 * That press decides what a success removes: one row, everything, or nothing if it was in a
 * pop-up. `formsLostWith` returns the form of the whole area, so its length tells whether any
 * entry is left, not how many.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Lifetime } from '#core/components/lifetime';
import { ajax } from '#core/server/ajax';
import { formsLostWith } from '#forms/submission/standingForms';
import { askAboutFields } from './askAboutEntries';

/** Draws a widget with rows, and guards what the user enters there. Returns it with a function that has a change taken. */
function openRows(markup: string) {
  // The test answers by itself.
  const send = vi.spyOn(XMLHttpRequest.prototype, 'send').mockImplementation(() => {});
  const area = document.body.appendChild(document.createElement('div'));
  area.dataset.widgetid = 'W1';
  area.innerHTML = markup;
  const owner = new Lifetime();
  onTestFinished(() => {
    // Takes the click listener off the document, where it would outlive the area.
    owner.end();
    area.remove();
    send.mockRestore();
  });
  askAboutFields(owner, {
    area,
    fields: 'input',
    buttons: 'button',
    // Outside a row this gives undefined, and a success then saves the entries of all rows.
    rowAt: (element) => element.closest<HTMLElement>('[data-row]')?.dataset.row,
  });
  const succeed = () => formsLostWith(area)[0]?.handleAnswer?.({ STATUS: 'SUCCESS' });
  return { area, succeed };
}

it('a box that is saved as soon as it is ticked takes no text along that stands in another row', async () => {
  const { area, succeed } = openRows(`<p data-row="1"><input type="checkbox"></p>
    <p data-row="2"><input type="text"></p><button>Save all</button>`);
  area.addEventListener('change', ({ target }) => {
    if ((target as Element).matches('[type=checkbox]')) {
      ajax({ params: { INPUT_ACTION: 'KEEP' } });
    }
  });
  const box = page.getByRole('checkbox');

  await userEvent.click(box);
  succeed();
  expect(formsLostWith(area)).toEqual([]);

  await userEvent.fill(page.getByRole('textbox'), 'Chair');
  // The press on the box also ends the typing.
  await userEvent.click(box);
  // The latest press is in row 1, so the success removes the tick there, while the text in row 2
  // remains and keeps the form standing.
  succeed();
  expect(formsLostWith(area)).toHaveLength(1);
  await userEvent.click(page.getByText('Save all'));
  succeed();
  expect(formsLostWith(area)).toEqual([]);
});

it.each([{ Status: 'Session invalid' }, { JSON_MAP: { SESSION_ERROR: 'SESSION_EXPIRY' } }])(
  'what was sent after the end of the session is still to be saved (%o)',
  async (answer) => {
    const { area } = openRows('<input type="text"><button>Save</button>');
    await userEvent.fill(page.getByRole('textbox'), 'Chair');
    await userEvent.click(page.getByText('Save'));
    const filled = formsLostWith(area);
    filled[0]?.handleAnswer?.(answer);
    expect(formsLostWith(area)).toEqual(filled);
    // Without this, the comparison above would also pass if no entry had been noted at all.
    expect(filled).toHaveLength(1);
  },
);

it.each(['widget-popup', 'form-container', 'vq-form-container'])(
  'a button in a %s that has opened over a list saves nothing of the list',
  async (frameClass) => {
    const area = document.createElement('div');
    area.dataset.widgetid = 'W1';
    area.innerHTML = '<input><button>New</button>';
    const frame = document.createElement('div');
    frame.className = frameClass;
    frame.innerHTML = '<button>Send</button>';
    // The frame stands beside the area and doesn't contain it, which is what makes a press there
    // one in a pop-up.
    document.body.append(area, frame);
    const owner = new Lifetime();
    onTestFinished(() => {
      owner.end();
      area.remove();
      frame.remove();
    });
    askAboutFields(owner, { area, fields: 'input', buttons: 'button' });
    await userEvent.fill(page.getByRole('textbox'), 'Chair');
    const press = async (name: string) => {
      await userEvent.click(page.getByText(name));
      formsLostWith(area)[0]?.handleAnswer?.({ STATUS: 'SUCCESS' });
    };

    // Ends the typing and so notes the entry. No answer is given yet, so it is still unsaved when
    // Send is pressed.
    await userEvent.click(page.getByText('New'));
    await press('Send');
    expect(formsLostWith(area)).toHaveLength(1);
    // The same answer now follows a press beside the field, so it clears the entry.
    await press('New');
    expect(formsLostWith(area)).toEqual([]);
  },
);
