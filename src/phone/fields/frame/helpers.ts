import '#kit/templateHelpers/helpers';
import type { HelperOptions } from 'handlebars';
import { plainText } from '#core/dialogs/plainText';
import type { PageIds } from '#kit/document/elements/pageIds';
import { engine } from '#workspace/templates/engine';
import { cleanLabel } from './markers';

/** The templates of the fields call these. */
engine.registerHelper({
  /** Joins its values to an id, which gets a number if another element of the page has it. */
  pageId(...given: unknown[]) {
    const { pageIds } = (given.pop() as HelperOptions).data.root as { pageIds?: PageIds };
    const wanted = given.join('');
    return pageIds?.of(wanted) ?? wanted;
  },
  cleanLabel: (label: unknown) => new engine.SafeString(cleanLabel(String(label ?? ''))),
  /** Returns a label without its markup, for an attribute. */
  labelWords: (label: unknown) => plainText(String(label ?? '')),
});
