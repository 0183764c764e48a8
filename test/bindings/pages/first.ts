import '../first/viewport';
import '../viewportAfter';
