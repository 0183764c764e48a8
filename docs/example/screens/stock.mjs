import { byYear, daysAgo, passes } from '../filters.mjs';

/** The firm's goods. A real server has them in its database. */
const articles = Array.from({ length: 5000 }, (_, index) => ({
  NUMBER: index + 1,
  NAME: `${['Lamp', 'Chair', 'Table'][index % 3]} ${index + 1}`,
  PRICE: (index * 37) % 900,
  SOLD: daysAgo(index % 400),
}));

export const workspace = {
  WORKSPACE_ID: 'STOCK_WS',
  WORKSPACE_DISPLAY_NM: 'LBL_STOCK',
  BUNDLE_KEY: 'shop',
  WORKSPACE_LAYOUT: 'STACK',
  SYSTEM_WORKSPACE_IND: 'Y',
  WD_CHANNEL_ID: 'A',
  CHILD_LAYOUTS: [
    {
      LAYOUT_ID: 'STOCK_SWS',
      LAYOUT_LAYOUT: 'STACK',
      LD_CHANNEL_ID: 'A',
      CHILD_WIDGETS: [{ WIDGET_ID: 'STOCK_APP', WI_CHANNEL_ID: 'A' }],
    },
  ],
};

/** The column's id is that of the record's field, and its title the text "LBL_" and the id. */
const column = (id, type) => ({
  FLD_COLUMN_ID: id,
  FLD_COLUMN_DISPLAY_NAME_KEY: id,
  FLD_DATA_TYPE: type,
  FLD_VISIBLE_IND: 'Y',
  FLD_SORTABLE_IND: 'Y',
  FLD_FILTER_ENABLE_IND: 'Y',
  FLD_CHANNEL_ID: 'A',
});

export const widgets = {
  STOCK_APP: {
    metadata: {
      VIEW_MD: {
        VIEW_ID: 'STOCK_VIEW',
        SYSTEM_VIEW_ID: 'STOCK_VIEW',
        VIEW_DISPLAY_NM: 'LBL_STOCK',
        FLD_VIEW_TYPE: 'PAGING',
        FLD_BUNDLE_KEY: 'shop',
        FLD_RECORDS_PER_PAGE: '20',
        FLD_FILTER_IND: 'Y',
        FLD_COLUMN_LIST: [
          column('NUMBER', 'int'),
          column('NAME', 'string'),
          column('PRICE', 'float'),
          column('SOLD', 'date'),
        ],
      },
      VIEWS_LIST: [{ VIEW_ID: 'STOCK_VIEW', IS_ENTITLED: 'Y' }],
    },
    records(fields) {
      const { start = 0, limit = 20, sort, dir } = fields;
      const found = articles.filter((article) => passes(article, fields));
      const sign = dir === 'DESC' ? -1 : 1;
      const key = (article) => (sort === 'SOLD' ? byYear(article.SOLD) : article[sort]);
      // Without a choice of the user, the column is "ALL".
      if (sort in articles[0]) found.sort((a, b) => (key(a) < key(b) ? -sign : sign));
      return {
        ALL_RECORDS: found.slice(Number(start), Number(start) + Number(limit)),
        // Phones read the second one, and the other screens the first.
        TOTAL_COUNT: found.length,
        ADDITIONAL_DATA: { TOTAL_NUM_RECORDS: found.length, UNIQUE_COLUMN: 'NUMBER' },
      };
    },
  },
};

/** The item's id is that of the value, and its label the text "LBL_" and the id. */
const item = (id, type, more) => ({
  itemId: id,
  itemType: type,
  displayNmKey: id,
  visibleInd: 'Y',
  editableInd: 'Y',
  ...more,
});

export const forms = {
  ARTICLE_FORM: {
    formId: 'ARTICLE_FORM',
    formTitle: 'ARTICLE_FORM',
    formInd: 'Y',
    visibleInd: 'Y',
    bundleKey: 'shop',
    labelAlignType: 'TOP',
    totalColumns: '1',
    children: [
      item('NUMBER', 'TEXT', { editableInd: 'N' }),
      item('NAME', 'TEXT', { requiredInd: 'Y', maxLength: '40' }),
      item('PRICE', 'AMOUNT'),
      item('SOLD', 'DATE'),
    ],
  },
};

export const containers = {
  ARTICLE_WINDOW: {
    CONTAINER_ID: 'ARTICLE_WINDOW',
    FORM_ID: 'ARTICLE_FORM',
    BUNDLE_KEY: 'shop',
    // The button to leave then says "Cancel", and asks before what the user has typed is lost.
    EXIT_ACTION: 'CANCEL',
    ACTIONS: [
      {
        ACTION_ID: 'SAVE',
        ACTION_TYPE: 'POSITIVE',
        POSITION: '1',
        EVENT_ID: 'SAVE',
        ACTION_CODE: 'SAVE_ARTICLE',
        PAGE_CODE: 'STOCK',
        TXN_STATUS: 'SU',
        PRODUCT_CODE: 'VUSER',
        SUB_PROD_CODE: 'VUSER',
        FUNCTION_CODE: 'VSBLTY',
      },
    ],
  },
};

export const actions = {
  SAVE_ARTICLE({ JSON_DATA }) {
    const { NUMBER, NAME, PRICE, SOLD } = JSON.parse(JSON_DATA);
    const article = articles.find((one) => one.NUMBER === Number(NUMBER));
    if (!article) return { OD_STATUS: 'FAILURE', OD_STATUS_DESC: 'This article is gone.' };
    if (!(Number(PRICE) > 0))
      return {
        OD_STATUS: 'FAILURE',
        OD_STATUS_DESC: 'The price is missing.',
        RESP_MARK_INVALID: { PRICE: 'More than 0, please' },
      };
    Object.assign(article, { NAME, PRICE: Number(PRICE), SOLD });
    return { OD_STATUS: 'SUCCESS', OD_STATUS_DESC: 'Saved.' };
  },
};

export const texts = {
  LBL_STOCK: 'Stock',
  LBL_NUMBER: 'Number',
  LBL_NAME: 'Name',
  LBL_PRICE: 'Price',
  LBL_SOLD: 'Last sold',
  LBL_SAVE: 'Save',
  LBL_ARTICLE_FORM: 'Article',
};
