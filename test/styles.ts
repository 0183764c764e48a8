// Each test page has the styles of the app's pages. All others load with the code under test.
import '#core/styles/styles';
import '#kit/styles/styles';
