/*
 * Checks that the example module of the guides draws its lists and templates as the marketplace
 * does for the same widget ids. Both sides pass through drawingOf, which keeps the view type, the
 * template settings and the columns.
 */
import { pathToFileURL } from 'node:url';
import { expect, it } from 'vitest';
import { type View, viewOf } from '#server/builders/widgets';
import { openMarketplace } from '#server/core/marketplace';
import { features } from '#server/features/index';
import { users } from '#server/users';

interface Column {
  FLD_COLUMN_ID: string;
  FLD_COL_TEMPLATE?: string;
}

/**
 * The relative path is resolved against the working directory, so the run has to start in the
 * folder that holds docs.
 */
const { lists, list, templates, tile } = await import(
  pathToFileURL('docs/example/marketplace.mjs').href
);
const widgets = openMarketplace(features, users).accounts.get('seller1')?.widgets;

/** Some columns of the sample server have a template of their own, which only translates. */
const drawingOf = ({ FLD_VIEW_TYPE, TEMPLATE_CONFIG, FLD_COLUMN_LIST = [] }: View) => ({
  FLD_VIEW_TYPE,
  TEMPLATE_CONFIG,
  columns: (FLD_COLUMN_LIST as Column[]).map(({ FLD_COLUMN_ID, FLD_COL_TEMPLATE = '' }) => [
    FLD_COLUMN_ID,
    FLD_COL_TEMPLATE.endsWith('.vqtpl') ? FLD_COL_TEMPLATE : '',
  ]),
});

it.each([
  ...Object.keys(lists).map((id) => [id, list]),
  ...Object.keys(templates).map((id) => [id, tile]),
])("the guides' example draws %s as the marketplace does", (id, build) => {
  // An id that the marketplace lacks gives undefined, which equals no drawing, so the test fails.
  const widget = widgets?.get(id);
  const expected = widget && viewOf(widget);
  const { VIEW_MD } = build(id, 'LBL_TITLE', []).metadata;
  expect(drawingOf(VIEW_MD)).toEqual(expected && drawingOf(expected));
});
