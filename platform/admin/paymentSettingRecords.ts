/**
 * Builds the starting settings of the payment providers and tells whether a channel is on. The
 * settings object is handed out as well as read by offers, so a change written into it counts from
 * the next question on.
 */
type Settings = Record<string, unknown>;

/** The payment providers as operators have set them up. */
export function createPaymentSettings() {
  const settings: Settings = {
    alipay_enabled: true,
    alipay_app_id: '2021004100000001',
    alipay_private_key: 'a private key',
    alipay_public_key: 'MIIBIjANBgkqhkiG9w0BAQEFAAOCAQ8A',
    alipay_sandbox: true,
    wechat_enabled: true,
    wechat_app_id: 'wx0000000000000001',
    wechat_mch_id: '1600000001',
    wechat_api_key: 'an API key',
    wechat_cert_path: '',
    wechat_sandbox: true,
    airwallex_enabled: true,
    airwallex_account_id: '7c1f6f0a-52d1-4b0e-9a55-0f3f4c1f2b77',
    airwallex_client_id: 'kovalo-demo',
    airwallex_api_key: 'an API key',
    airwallex_webhook_sandbox_secret: 'a secret',
    airwallex_webhook_production_secret: '',
    airwallex_sandbox: true,
    airwallex_card_enabled: true,
    airwallex_applepay_enabled: false,
    airwallex_googlepay_enabled: true,
    airwallex_wechat_enabled: true,
    airwallex_alipay_enabled: false,
    settlement_currency: 'USD',
  };
  return {
    settings,
    /** Whether people can pay in this way: "alipay", or "airwallex_card" with its provider. */
    offers(channel: string) {
      // airwallex_card is cut at its first underscore to airwallex, and both flags have to be
      // true. For alipay both lookups read the same flag. An unknown channel finds undefined and
      // is not offered.
      const provider = channel.replace(/_.*/, '');
      return settings[`${provider}_enabled`] === true && settings[`${channel}_enabled`] === true;
    },
  };
}
