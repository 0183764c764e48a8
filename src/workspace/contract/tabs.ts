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
  /**
   * Fills the content area. The tabs call this as an operation of their own, so they also pass
   * `parentScope`.
   */
  activationHandler(
    itemId: string,
    contentItemId: string,
    parentScope: object,
    index: number,
  ): void;
  parentScope: object;
  /** The index or the id of the tab that opens first. */
  defaultActiveTab?: number | string;
  /** The id of the tab that opens first. It takes precedence over `defaultActiveTab`. */
  defaultItemId?: string;
  presentation?: number | boolean;
  activeClass?: string;
  tabStrip_req?: boolean;
  verticalTab?: boolean;
  /** With true, there is also a tab for the workspace designer. */
  additionalTab?: boolean;
}

/** A strip of tabs above one content area. The caller fills that for each tab that opens. */
export interface Tabs {
  openItem?(itemId: string): void;
}
