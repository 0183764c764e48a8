import { registerHeads } from '../registerHeads';
import { ExcardFooter } from './excardFooter';
import { ExcardHeader } from './excardHeader';

registerHeads('excard', { header: ExcardHeader, footer: ExcardFooter });
