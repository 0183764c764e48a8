import '../forms/serverOperations';
import './actionBar';
import './attachments';
import './watchListForms';
