import { publish } from '#core/registries/publish';
import { htmlDecode } from '#core/values/texts';
import type { StoreModel, StoreWidget, WidgetCategory } from '../storeTypes';
import { categoriesOf, type StoreContent, storedWidgetsOf } from './storeContent';

/** The data that one window of the store offers, and the workspace that the user changes in it. */
export class DataModel implements StoreModel {
  private workspaceId?: string;
  private modelData: StoreContent = {};
  private categories: WidgetCategory[] = [];
  private storedWidgets: StoreWidget[] = [];

  setWorkspaceId(workspaceId: string): void {
    this.workspaceId = workspaceId;
  }

  getWorkspaceId(): string | undefined {
    return this.workspaceId;
  }

  /** Returns what tells the server which workspace the user changes, and in which version. A new one has none. */
  getStoredMarks(): { WORKSPACE_ID?: string; VERSION?: string } {
    if (!this.workspaceId) return {};
    return { WORKSPACE_ID: this.workspaceId, VERSION: this.modelData.SELECTED_WORKSPACE?.VERSION };
  }

  isUpdate(): boolean {
    return Boolean(this.workspaceId);
  }

  setModelData(content: StoreContent, isPrepared: boolean): void {
    this.modelData = content;
    if (isPrepared) this.dataprocessor();
  }

  /** Prepares the names and descriptions of the widgets. */
  dataprocessor(): void {
    this.categories = categoriesOf(this.modelData);
    this.storedWidgets = this.isUpdate() ? storedWidgetsOf(this.modelData) : [];
  }

  getProductCategory(): WidgetCategory[] {
    return this.categories;
  }

  getLayoutCategory(): { LAYOUT_ID: string }[] {
    return this.modelData.LAYOUTS || [];
  }

  getSelectedWorkspaceLayoutCategory(): string {
    return (this.storedLayout?.LAYOUT_CATAGORY ?? '').toUpperCase();
  }

  /** Returns the name as the user edits it. The next save stores it unchanged. */
  getSelectedWorkspaceDisplayName(): string {
    return htmlDecode(this.modelData.SELECTED_WORKSPACE?.WORKSPACE_DISPLAY_NM);
  }

  getSelectedWorkspaceLayoutProportion(): string {
    return String(this.storedLayout?.PROPORTION ?? '');
  }

  getSelectedWorkspaceLayoutwidget(): StoreWidget[] {
    return this.storedWidgets;
  }

  private get storedLayout() {
    return this.modelData.SELECTED_WORKSPACE?.LAYOUTS?.[0];
  }
}

publish('varnel.appstore.DataModel', DataModel);
