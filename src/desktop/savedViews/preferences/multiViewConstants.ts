import { publish } from '#core/registries/publish';

const names = [
  'SELECT_VIEW',
  'COLUMNS_GROUP',
  'COLUMNS_ORDER_COMBO',
  'COMBO_VALUE_KEY',
  'COMBO_MSG_KEY',
  'LAST_COL',
  'GROUP_BY',
  'ACCOUNT_GRP',
  'IS_DEFAULT_VIEW',
  'VIEW_NAME',
] as const;

/** The ids of the fields in the windows for saved views. Server scripts use them. */
export const MultiViewConstants = Object.fromEntries(names.map((name) => [name, name])) as {
  [Name in (typeof names)[number]]: Name;
};

publish('vq.view.MultiViewConstants', MultiViewConstants);
