export interface TabItem {
  ITEM_ID: string;
  ITEM_LABEL: string;
  IS_ENABLED?: boolean;
}

export interface TabsConfig {
  parent_elem?: Element;
  itemList: TabItem[];
  /** The ids of the strip begin with this text. */
  implementationSubstring: string;
  /** Fills the content area. It runs as an operation of the tabs, so it gets `parentScope` too. */
  activationHandler(
    itemId: string,
    contentItemId: string,
    parentScope: object,
    index: number,
  ): void;
  parentScope: object;
  /** Names the tab that opens first, by its index or by its id. */
  defaultActiveTab?: number | string;
  /** The tab with this id opens first, whatever `defaultActiveTab` says. */
  defaultItemId?: string;
  presentation?: number | boolean;
  activeClass?: string;
  tabStrip_req?: boolean;
  verticalTab?: boolean;
  /** True adds a tab for the workspace designer. */
  additionalTab?: boolean;
}

/** Shows a strip of tabs over one content area, which the caller fills for the tab that opens. */
export interface Tabs {
  openItem?(itemId: string): void;
}
