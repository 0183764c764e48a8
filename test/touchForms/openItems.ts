import type { ModelData } from '#forms/model/modelData';
import type { Field } from '#kit/fields/base/field';
import type { Item } from '#server/builders/forms';
import { type Around, openItemsOn } from '../suites/forms/openItems';
import { touch } from '../suites/touch/forms/driver';

/** Opens a form of these items on a phone's screen. */
export const openItems = (items: Item[], modelData?: ModelData, around?: Around) =>
  openItemsOn<Field>(
    { driver: touch, size: [360, 780], userName: 'touch1' },
    items,
    modelData,
    around,
  );
