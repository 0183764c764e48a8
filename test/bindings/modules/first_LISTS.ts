import '../first/list';
import '../first/viewport';
