/*
 * Draws a sign-in form into a picture and changes it by pointer presses and key symbols, without a
 * real browser behind it. Input goes through change, which runs the action, redraws the picture
 * and then calls the watchers. The closure holds the fields, focus, message and signed-in flag,
 * and draw shows either the form or the welcome view from them. The same button rectangle serves
 * for signing in and signing out.
 */
import { type Box, createPicture, isInside, textTop } from './picture.ts';

const ink = 0x071126;
const muted = 0x646d81;
const line = 0xd5dae3;
const accent = 0x5b4bf0;
const white = 0xffffff;

const card: Box = { x: 322, y: 116, width: 380, height: 372 };
const inCard = (top: number, height: number): Box => ({
  x: card.x + 32,
  y: card.y + top,
  width: card.width - 64,
  height,
});
const places = {
  email: inCard(104, 42),
  password: inCard(188, 42),
  button: inCard(262, 44),
};
type Place = keyof typeof places;
/**
 * Keys keep the order in which places lists them, so this is also the Tab order: email, password,
 * button.
 */
const order = Object.keys(places) as Place[];

const keys = { backspace: 0xff08, tab: 0xff09, enter: 0xff0d, escape: 0xff1b };

export type SignInPage = ReturnType<typeof createSignInPage>;

/** What the AI computer's browser shows: the sign-in form of some site. It answers to the pointer and to keys. */
export function createSignInPage(site = 'lumen') {
  const picture = createPicture(1024, 640);
  const watchers = new Set<() => void>();
  const fields = { email: '', password: '' };
  let focus: Place = 'email';
  let message = '';
  let signedIn = false;

  function draw() {
    picture.fill({ x: 0, y: 0, width: picture.width, height: picture.height }, 0xf7f8fa);
    picture.fill({ x: 0, y: 0, width: picture.width, height: 48 }, 0xe3e6ec);
    const address = { x: 24, y: 8, width: picture.width - 48, height: 32 };
    picture.fill(address, white);
    picture.write(
      `https://${site}.example/${signedIn ? 'home' : 'sign-in'}`,
      address.x + 14,
      textTop(address),
      muted,
    );
    picture.frame(card, line, white);
    if (signedIn) {
      picture.write('Welcome back', card.x + 32, card.y + 40, ink, true);
      picture.write(`You are signed in as ${fields.email}.`.slice(0, 40), card.x + 32, card.y + 72, muted);
      drawButton('Sign out');
      return;
    }
    picture.write(`Sign in to ${site}`, card.x + 32, card.y + 32, ink, true);
    drawField('email', 'Email', fields.email);
    drawField('password', 'Password', '•'.repeat(fields.password.length));
    drawButton('Sign in');
    picture.write(message, card.x + 32, card.y + 322, 0xb63849);
  }

  function drawButton(text: string) {
    picture.frame(places.button, focus === 'button' ? ink : accent, accent, 2);
    picture.write(text, places.button.x + 130, textTop(places.button), white, true);
  }

  function drawField(name: 'email' | 'password', label: string, text: string) {
    const box = places[name];
    const hasFocus = focus === name;
    picture.write(label, box.x, box.y - 22, muted);
    picture.frame(box, hasFocus ? accent : line, white, hasFocus ? 2 : 1);
    // Only the last 28 characters are drawn, so the end of a long text stays visible. The write
    // call returns where the text ended, and the caret is placed one pixel after it.
    const end = picture.write(text.slice(-28), box.x + 12, textTop(box), ink);
    if (hasFocus) picture.fill({ x: end + 1, y: box.y + 11, width: 2, height: 20 }, ink);
  }

  // State that shows must change in here. Drawing comes before the watchers, so they find the new
  // picture when they are called.
  function change(action: () => void) {
    action();
    draw();
    for (const watcher of watchers) watcher();
  }

  function submit() {
    // The one button toggles: when signed in, submitting signs out. The password is emptied but
    // the email stays, so the next sign-in needs only the password.
    if (signedIn) {
      signedIn = false;
      fields.password = '';
      return;
    }
    // Any non-empty email and password are accepted; nothing is compared with a stored account.
    signedIn = fields.email !== '' && fields.password !== '';
    message = signedIn ? '' : 'Enter your email and password.';
  }

  draw();

  return {
    picture,
    /** What a person has typed so far, for tests. */
    fields,
    isSignedIn: () => signedIn,
    // The check matters because submit toggles: without it, signing out a signed-out page with
    // both fields filled would sign it in.
    signOut: () => signedIn && change(submit),

    /** Calls back after every change; the returned function ends it. */
    watch(watcher: () => void) {
      watchers.add(watcher);
      return () => void watchers.delete(watcher);
    },

    press(x: number, y: number) {
      const place = order.find((name) => isInside(places[name], x, y));
      // The fields are not drawn once somebody is signed in, so presses on their places are
      // ignored then.
      if (!place || (signedIn && place !== 'button')) return;
      change(() => {
        focus = place;
        if (place === 'button') submit();
      });
    },

    /** A key, as X11 numbers them. */
    key(keysym: number) {
      if (signedIn) return;
      change(() => {
        // Enter submits from wherever the focus is, and Tab wraps round: from the button, (2 + 1)
        // % 3 gives 0, the email. Both come before the button check, since the button takes no
        // text. Symbols below 0xff equal their Latin-1 character codes. Other characters carry a
        // code point in the low 24 bits under a leading 01, so 0x0100767b types U+767B, 登.
        if (keysym === keys.enter) submit();
        else if (keysym === keys.tab) focus = order[(order.indexOf(focus) + 1) % order.length] ?? 'email';
        else if (focus === 'button') return;
        else if (keysym === keys.backspace) fields[focus] = fields[focus].slice(0, -1);
        else if (keysym === keys.escape) fields[focus] = '';
        else if (keysym < 0xff) fields[focus] += String.fromCharCode(keysym);
        else if (keysym >> 24 === 1) fields[focus] += String.fromCodePoint(keysym & 0xffffff);
      });
    },
  };
}
