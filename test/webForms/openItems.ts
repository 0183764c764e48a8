import type { ModelData } from '#forms/model/modelData';
import type { Field } from '#kit/fields/base/field';
import type { Item } from '#server/builders/forms';
import { type Around, openItemsOn } from '../suites/forms/openItems';
import { web } from '../suites/web/forms/driver';

/** Opens a form of these items on a web page. */
export const openItems = (items: Item[], modelData?: ModelData, around?: Around) =>
  openItemsOn<Field>(
    { driver: web, size: [1200, 800], userName: 'web1' },
    items,
    modelData,
    around,
  );
