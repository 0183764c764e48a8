/** The smallest binding that the framework can run on. It is never shipped. */
import './screen';
import './widgets';
import './multiApp';
