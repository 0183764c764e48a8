import { publish } from '#core/registries/publish';
import { htmlDecode } from '#core/values/texts';
import type { StoreModel, StoreWidget, WidgetCategory } from '../storeTypes';
import { categoriesOf, placedWidgetsOf, type StoreContent } from './storeContent';

/** Holds what one window of the store offers, and the workspace that is being changed in it. */
export class DataModel implements StoreModel {
  private workspaceId?: string;
  private modelData: StoreContent = {};
  private categories: WidgetCategory[] = [];
  private placed: StoreWidget[] = [];

  setWorkspaceId(workspaceId: string): void {
    this.workspaceId = workspaceId;
  }

  getWorkspaceId(): string | undefined {
    return this.workspaceId;
  }

  isUpdate(): boolean {
    return Boolean(this.workspaceId);
  }

  setModelData(content: StoreContent, isPrepared: boolean): void {
    this.modelData = content;
    if (isPrepared) this.dataprocessor();
  }

  /** Gives the widgets their names and descriptions. */
  dataprocessor(): void {
    this.categories = categoriesOf(this.modelData);
    this.placed = this.isUpdate() ? placedWidgetsOf(this.modelData) : [];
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

  /** The user changes this text, and the next save writes it as it is. */
  getSelectedWorkspaceDisplayName(): string {
    return htmlDecode(this.modelData.SELECTED_WORKSPACE?.WORKSPACE_DISPLAY_NM);
  }

  getSelectedWorkspaceLayoutProportion(): string {
    return String(this.storedLayout?.PROPORTION ?? '');
  }

  getSelectedWorkspaceLayoutwidget(): StoreWidget[] {
    return this.placed;
  }

  private get storedLayout() {
    return this.modelData.SELECTED_WORKSPACE?.LAYOUTS?.[0];
  }
}

publish('varnel.appstore.DataModel', DataModel);
