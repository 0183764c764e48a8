import { leaving } from '#core/leaving/leaving';
import { page } from '#core/server/page';
import { listen, pageOwner } from '#kit/document/listen';
import { preferences } from '#metadata/preferences/preferences';
import { userPrefModule } from '#metadata/preferences/userPreferences';

/** Shows the user's language. The choice of another one loads the page again. */
export function bindLanguageChoice(header: JQuery): void {
  const choices = header.find<HTMLSelectElement>('.zav-head__language');
  const showLanguage = () => choices.val(preferences.getPrimaryLang() ?? '');
  /** The language that the next start will have. Another change to it would fail. */
  let stored: string | undefined;
  const change = (language: string, loadPage: () => void) => {
    if (language === stored) return loadPage();
    userPrefModule.switchPreference('LANGUAGE', language, false, () => {
      stored = language;
      loadPage();
    });
  };
  showLanguage();
  choices.on('change', ({ currentTarget }) => {
    const language = currentTarget.value;
    showLanguage();
    const loseEntries = () => change(language, page.reload);
    if (leaving.isHeldBack(loseEntries, document.documentElement, true)) return;
    // The user may have begun to fill in a form by the time that the server answers.
    change(language, () => leaving.renew());
  });
}

/** Lets the user change the size of the texts until the next start. The viewport sets the preferred one. */
export function bindFontSizes(header: JQuery): void {
  listen(pageOwner, header, 'click', '[data-font-size]', ({ currentTarget }) => {
    const { body } = document;
    const others = [...body.classList].filter((name) => name.startsWith('font-'));
    body.classList.remove(...others);
    body.classList.add(`font-${currentTarget.dataset.fontSize}`);
  });
}
