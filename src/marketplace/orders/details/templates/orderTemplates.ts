// The widget's metadata names the template for the size of the screen, which loads by itself. These are the modules
// that it needs.
import '#kit/responsive/tabs';
import '#kit/responsive/tips';
import '../parts/helpers';
import '../../../common/styles/screenParts';
import '../../../common/styles/trail.css';
import './orderScreen.css';
