import { missingStep } from '#kit/windows/missingStep';
import type { HeaderExports, MultiViewHeader } from './headerTypes';

/** Exports and prints the view on show. */
export class ExportsPart implements HeaderExports {
  constructor(protected readonly header: MultiViewHeader) {}

  validateExportRequest(): boolean {
    return false;
  }

  exportTemplate(format: string): void {
    missingStep(format, true);
  }

  excelExport(): void {
    this.exportTemplate('XLS');
  }

  pdfExport(): void {
    this.exportTemplate('PDF');
  }

  csvExport(): void {
    this.exportTemplate('CSV');
  }

  rtfExport(): void {
    this.exportTemplate('RTF');
  }

  print(): void {
    missingStep('print', true);
  }

  getHtmlExportContentPathParamsForForms(): void {}
}
