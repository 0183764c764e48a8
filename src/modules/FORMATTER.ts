import '#core/dates/datePreferences';
import '#core/numbers/stringNumber';
import '#core/numbers/stringNumberFormatter';
import '#core/numbers/amountFormatter';
