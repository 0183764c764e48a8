/*
 * Runs the examples of the written guide as a real screen, so that the guide and the app can't
 * drift apart unnoticed. The code blocks are picked by language and order, handed to the sample
 * server as workspace, modules and answers, and then used by tapping.
 */
import { readFileSync } from 'node:fs';
import { expect, it, onTestFinished } from 'vitest';
import type { Fields } from '#server/core/transport/request';
import { openScreen } from './marketStage';

const guide = readFileSync('docs/writing-a-screen.md', 'utf8');

/** Returns the guide's examples in one language. */
const examples = (language: string): string[] =>
  [...guide.matchAll(/^```(\w+)\n(.*?)^```$/gms)].flatMap(([, name, text = '']) =>
    name === language ? text : [],
  );

it("the guide's screen lists parcels, and tells the server which one has arrived", async () => {
  // The blocks are taken by position, so moving or adding a JSON example in the guide changes
  // which part each one plays.
  const [workspace, drawing, records, moduleList] = examples('json').map((text) =>
    JSON.parse(text),
  );
  const [template] = examples('html');
  const [handler = '', tools = ''] = examples('js');
  // The guide gives this line as inline code, and it is put in front of "complete:" in the handler
  // below.
  const [, notice = ''] = /`(success: .*,)`/.exec(guide) ?? [];
  drawing.response.value.VIEW_MD.TEMPLATE_CONFIG = template;
  const { value } = records.response;

  const screen = await openScreen('#WORKSPACE_ID=PARCELS_WS', {
    workspaces: [workspace],
    modules: {
      PARCEL_TOOLS: tools,
      WSPACE_PARCELS_WS: handler.replace('complete:', `${notice}\ncomplete:`),
    },
    dependencies: { WSPACE_PARCELS_WS: moduleList.WSPACE_PARCELS_WS.DPNDS },
    actions: {
      'INIT_HEADER_ACTION / VDF_CODE': () => drawing,
      'INIT_DATA_ACTION / VDF_CODE': () => records,
      'PARCEL_ARRIVED / PARCELS'({ NUMBER }) {
        // The records answer shares this object, so the next load no longer lists the parcel.
        value.ALL_RECORDS = value.ALL_RECORDS.filter((one: Fields) => one.NUMBER !== NUMBER);
        return { STATUS: 'SUCCESS' };
      },
    },
  });
  onTestFinished(screen.close);
  const { page, server, sent, errors, acknowledge } = screen;

  await page.getByRole('heading', { name: 'On their way' }).waitFor();
  const lines = page.locator('[data-widgetid="PARCELS_APP"] p');
  // The tags must show up as plain characters, which proves that the template escapes the data.
  const chairs = 'Chairs & <b>tables</b> to Agra Arrived';
  await expect.poll(() => lines.allInnerTexts()).toEqual(['Lamps to Pune Arrived', chairs]);
  const arrived = lines.getByRole('button', { name: 'Arrived' });
  await arrived.first().tap();
  await acknowledge('Parcel 1 has arrived.');
  await expect.poll(() => lines.allInnerTexts()).toEqual([chairs]);
  expect(sent({ INPUT_ACTION: 'PARCEL_ARRIVED' })).toMatchObject([{ NUMBER: '1' }]);
  // Errors are checked before the lost answer, so any that it causes don't count.
  expect(errors).toEqual([]);

  server.answer({ INPUT_ACTION: 'PARCEL_ARRIVED' }, { lost: true });
  await arrived.tap();
  await acknowledge('this may have gone through');
  await expect.poll(() => arrived.count()).toBe(0);
});
