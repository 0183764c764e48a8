// Each test page has the styles that the app's pages have. All others come with the code under test.
import '#core/styles/styles';
import '#kit/styles/styles';
