// An order's screen imports this file: the widget's metadata names the templates.
import '../parts/helpers';
import '../parts/styles';
import './orderScreen.css';
import './zavordersummary.vqtpl';
