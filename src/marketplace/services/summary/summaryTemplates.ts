// The order's details show a service contract with a template of its own, which comes by itself. It needs
// these.
import '#kit/responsive/tabs';
import '../../common/styles/screenParts';
import '../../common/styles/trail.css';
import '../templateHelpers/helpers';
import './summary.css';
