// The invoice's workspace imports this file: the widget's metadata names the template.
import '../parts/helpers';
import '../parts/styles';
import './InvoiceFormAppTmpl.vqtpl';
