// The order's details show a service contract with a template of its own, which loads by itself. These are the
// modules that it needs.
import '#kit/responsive/tabs';
import '../../common/styles/screenParts';
import '../../common/styles/trail.css';
import '../templateHelpers/helpers';
import './summary.css';
