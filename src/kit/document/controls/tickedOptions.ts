// Check boxes and radio buttons look alike in the forms of several bindings.
import './tickedOptions.css';
