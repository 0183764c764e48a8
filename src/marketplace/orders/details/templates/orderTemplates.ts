// The widget's metadata names the template for the size of the screen, which then comes by itself. It
// needs these.
import '#kit/responsive/tabs';
import '#kit/responsive/tips';
import '../parts/helpers';
import '../parts/styles';
import './orderScreen.css';
