/*
 * Declares tests of what a field does to the page around it: ids stay unique, texts from outside
 * stay texts, and a destroyed form takes its traces along. Each test serves its forms through the
 * stage and goes through the modes that the binding draws. The first two leave their forms open
 * until the checks are done, while the last destroys each form before it opens the next.
 */
import { expect, test } from 'vitest';
import { htmlEncode } from '#core/values/texts';
import { watchLeftovers } from './leftovers';
import { entryOf, type FieldStage, itemId, textOf } from './stage';

/**
 * Put into markup unescaped, the quotes and the bracket would end an attribute and its tag. The
 * image would then fail to load, and its handler would change the title, which the test can see.
 */
const hostileText = `"'><img src=x onerror="document.title='attacked'"><b>&`;

export function pageCases(stage: FieldStage): void {
  const { samples, hostile, otherForms } = stage.kind;
  const [first, second] = samples;

  test('no id stands twice, with two rows and the same form open twice', async () => {
    const { openRows, rowsId } = await stage.serve({ helpInd: 'Y' });
    // A kind drawn in both modes has four forms open at once, with two rows each.
    for (const mode of [...stage.modes, ...stage.modes]) {
      const { manager, untilShown } = await openRows(first.stored, { mode });
      for (const index of [0, 1]) {
        if (stage.has('value')) await untilShown(textOf(first, mode), index);
        // A message may bring elements with ids of their own, so both rows are marked before the
        // ids are collected.
        manager.markInvalid(itemId, 'Wrong.', index, rowsId);
      }
    }
    const ids = [...document.querySelectorAll('[id]:not([id=""])')]
      .filter((element) => !stage.driver.repeatsIds?.(element))
      .map(({ id }) => id);
    // Keeps the later occurrences, so a failure names the repeated ids: a, b, a gives a.
    expect(ids.filter((id, index) => ids.indexOf(id) !== index)).toEqual([]);
  });

  const written = otherForms?.includes('references') ? [htmlEncode(hostileText)] : [];
  test.each([hostileText, ...written])('the hostile text %s runs no script', async (given) => {
    // A kind without `hostile` opens with its first sample. Then just the label, the anchor and
    // the messages carry the text.
    const { properties, stored = first.stored, shown } = hostile?.(given) ?? {};
    const everywhere = { plainLbl: hostileText, anchor: hostileText, requiredInd: 'Y' };
    const { open } = await stage.serve({ ...everywhere, ...properties });
    for (const mode of stage.modes) {
      const { manager, untilShown } = await open(stored, { mode });
      if (shown !== undefined && stage.has('value')) {
        // An encoded text must be decoded once, so both ways of writing it end as the same shown
        // text. A different `shown`, such as the empty one of a slider, is expected as it stands.
        await untilShown(shown === given ? hostileText : shown);
      }
      manager.markInvalid(itemId, hostileText);
      expect(document.body.querySelector('[onerror]')).toBeNull();
      manager.setLabel(itemId, `New ${hostileText}`);
      manager.setReadOnlyFields([itemId], true);
      expect(document.body.querySelector('[onerror]')).toBeNull();
    }
    // Catches a handler that has run even if its element is gone by now.
    expect(document.title).not.toBe('attacked');
  });

  test('a destroyed form leaves no element, listener, timer or observer', async () => {
    const { open } = await stage.serve();
    async function use() {
      for (const mode of stage.modes) {
        const { manager, field, stored, untilShown } = await open(first.stored, { mode });
        if (stage.has('value')) await untilShown(textOf(first, mode));
        if (stage.has('input') && mode === 'edit') {
          await field.enter(entryOf(second));
          // The entry must have reached the model before the form is destroyed, or the clean-up
          // after a change would go untested.
          await expect.poll(stored).toEqual(second.stored);
        }
        manager.destroy();
      }
    }
    // On its first use, a library may add something to the page.
    await use();
    const leftovers = watchLeftovers();
    await use();
    // Polling leaves time for a clean-up that happens a little later.
    await expect.poll(leftovers).toEqual([]);
  });
}
