/*
 * Importing this sets the functions through which exports are posted and printed.
 */
import { outlets } from '#forms/export/outlets';
import { postForDocument } from './files/postForDocument';
import { printExport } from './printing/printExport';

outlets.postForDocument = postForDocument;
outlets.print = printExport;
