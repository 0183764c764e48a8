import { page } from '#core/server/page';
import { preferences } from '#metadata/preferences/preferences';
import { userPrefModule } from '#metadata/preferences/userPreferences';

/** Shows the user's language. Another one holds from the next start of the page, which follows at once. */
export function bindLanguageChoice(head: JQuery): void {
  const choices = head.find<HTMLSelectElement>('.zav-head__language');
  const showLanguage = () => choices.val(preferences.getPrimaryLang() ?? '');
  showLanguage();
  choices.on('change', ({ currentTarget }) => {
    const language = currentTarget.value;
    showLanguage();
    userPrefModule.switchPreference('LANGUAGE', language, false, () => page.reload());
  });
}

/** The viewport has given the page the size that the user prefers. */
export function bindFontSizes(head: JQuery): void {
  head.on('click', '[data-font-size]', ({ currentTarget }) => {
    const { body } = document;
    const others = [...body.classList].filter((name) => name.startsWith('font-'));
    body.classList.remove(...others);
    body.classList.add(`font-${currentTarget.dataset.fontSize}`);
  });
}
