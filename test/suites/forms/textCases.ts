/*
 * Checks that texts from bundles reach the page as they are meant, both in a form and in its
 * container. The test fills a bundle of its own and some framework keys with texts from
 * `writtenTexts`, opens the container, and lets `judgeTexts` compare the page with those keys.
 */
import { expect, onTestFinished, test } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import { action, choice, form, formContainer, group, item, subForm } from '#server/builders/forms';
import { openMarket } from '../../market/market';
import { allAsMeant, judgeTexts, readPage, writtenTexts } from '../writtenTexts';
import { containers, untilOpen } from './containerStage';
import { newFormId } from './stage';

const bundleKey = 'written';
const frameworkKeys = ['TFD_CLOSE', 'TOOL_TIPS_PRINT', 'LBL_MANDATORY_NOTE_SUFFIX'];

const items = [
  item('NAME', 'TEXT'),
  choice('COLOUR', 'COMBO', { R: 'RED' }),
  group('GROUP', 'FIELD-SET', [item('CITY', 'TEXT')]),
  item('LINK', 'HYPERLINK'),
  item('NOTE', 'MAND_TEXT'),
  item('BUTTON', 'BUTTON'),
];

export function textCases(): void {
  test('a form and its container show the texts of bundles as they are meant', async () => {
    // The nested form names the bundle itself, so the case also covers texts inside a tab's
    // sub-form.
    const part = form(newFormId(), [item('STREET', 'TEXT')], { bundleKey });
    const content = form(newFormId(), [...items, group('TABS', 'TABPANEL', [subForm(part)])], {
      bundleKey,
    });
    const containerId = `${content.id}_CONT`;
    const parts = { ACTIONS: [action('GO')], PRINT_IND: 'Y' };
    await openMarket({
      forms: [content, part],
      formContainers: [formContainer(containerId, content, parts)],
    });
    const labels = ['NAME', 'RED', 'GROUP', 'LINK', 'BUTTON', 'GO', containerId, part.id];
    // The bundle's keys are the ids with a prefix, such as LBL_NAME for NAME.
    const ownKeys = labels.map((key) => `LBL_${key}`);
    VRB.addBundle(bundleKey, writtenTexts(ownKeys));
    // Copies the framework's texts before some are replaced, so that later tests can get them
    // back.
    const usual = { ...VRB.getFWBundle() };
    VRB.appendBundle(VRB.getFWBundleKey(), writtenTexts(frameworkKeys));
    onTestFinished(() => VRB.addBundle(VRB.getFWBundleKey(), usual));

    containers.getWindow(containerId);
    await untilOpen(containerId);
    const keys = [...ownKeys, ...frameworkKeys];
    await expect.poll(() => judgeTexts(readPage(), keys)).toEqual(allAsMeant(keys));
  });
}
