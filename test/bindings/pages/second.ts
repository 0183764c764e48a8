import '../second/viewport';
import '../viewportAfter';
