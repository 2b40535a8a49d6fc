/// <reference types="vite/client" />

interface ImportMetaEnv {
  /**
   * Vite hands these over as strings, so even 'false' is truthy; one that isn't set is undefined,
   * and its reader must cope.
   */
  readonly VITE_PLATFORM_ORIGIN?: string;
  readonly VITE_CHAT_ORIGIN?: string;
  readonly VITE_NATIVE_API_BASE?: string;
  readonly VITE_FEATURES?: string;
  readonly VITE_CHAT_REDIRECT?: string;
  readonly VITE_PRICING_PAGE?: string;
  readonly VITE_SUPPORT_ADDRESS?: string;
  readonly VITE_AVATAR_GENERATOR?: string;
  readonly VITE_PAYMENT_ELEMENTS?: string;
  readonly VITE_KEY_ROTATION_PHRASE?: string;
  readonly VITE_CALLBACK_SERVICE?: string;
}
