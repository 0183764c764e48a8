// The details of an order import this file: the widget's metadata names the templates.
import '#kit/responsive/tabs';
import '#kit/responsive/tips';
import '../parts/helpers';
import '../parts/styles';
import './orderScreen.css';
import './zavordersummary.vqtpl';
