/**
 * The settings of a build. Nothing else reads the environment, but the route table for the features. Each name stands in
 * full: so the build knows the value, and leaves out what it switches off.
 */
const ownOrigin = typeof window === 'undefined' ? '' : window.location.origin;
const withoutSlash = (address: string) => address.replace(/\/+$/, '');

/** Where people sign in, manage their account and pay. */
export const platformOrigin = withoutSlash(import.meta.env.VITE_PLATFORM_ORIGIN || ownOrigin);

/** Where the chat stands by itself; without one, no page is on the chat origin. */
export const chatOrigin: string | null = import.meta.env.VITE_CHAT_ORIGIN
  ? withoutSlash(import.meta.env.VITE_CHAT_ORIGIN)
  : null;

/** The server of a native app; empty in a web build, whose requests stay on the page's origin. */
export const nativeApiBase = withoutSlash(import.meta.env.VITE_NATIVE_API_BASE ?? platformOrigin);
/**
 * The build can run in a shell. It is true in a plain browser as well, unless the build is for the web alone: what tells a
 * shell is `window.KovaloNative` or `window.kovaloDesktop`.
 */
export const isNativeApp = nativeApiBase !== '';

/** The address that every request of the API begins with. */
export const apiBase = `${nativeApiBase}/api`;

/** Draws a picture for people without one, from the name in the parameter `seed`; without it they get a letter. */
export const avatarGenerator = import.meta.env.VITE_AVATAR_GENERATOR;

/** Where the product presents itself, with the rules for its use. */
export const productSite = withoutSlash(import.meta.env.VITE_PRODUCT_SITE || 'https://kovalo.example');

/** The product site's page about plans. */
export const pricingPage = import.meta.env.VITE_PRICING_PAGE || `${productSite}/pricing`;

/** Where people write to when they need help. */
export const supportAddress = import.meta.env.VITE_SUPPORT_ADDRESS || 'support@kovalo.example';

/** The payment provider's script. Unless it is set, the stand-in platform plays the provider, and nothing is paid. */
export const paymentElements = import.meta.env.VITE_PAYMENT_ELEMENTS || `${apiBase}/payments/elements.js`;

/** What an operator types before the signing keys are replaced. The server compares it, too. */
export const keyRotationPhrase =
  import.meta.env.VITE_KEY_ROTATION_PHRASE || 'ROTATE_ACCESS_AND_REFRESH_SIGNING_KEYS';

/** The service that receives the Observer's callbacks, as operators know it. */
export const callbackService = import.meta.env.VITE_CALLBACK_SERVICE || 'kovalo-api';

export const enabledFeatures = (import.meta.env.VITE_FEATURES ?? '').split(',').map((name) => name.trim());
export const chatRedirectEnabled = import.meta.env.VITE_CHAT_REDIRECT === 'on';

export const isOnChatOrigin = chatOrigin !== null && window.location.origin === chatOrigin;
