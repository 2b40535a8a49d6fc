/*
 * Describes the admin form for three payment providers as data: default settings, the secrets a
 * user may type, and one entry per provider with its title and fields. The keys of the two default
 * objects make up the form type, so a field or account name that exists in neither fails to
 * compile. A secret is split in two: the settings carry only a `_configured` flag, while the typed
 * text sits under a name of its own, and secretField gets both. Fields are built from the current
 * values, so they have to be built again when those change.
 */
import type { Field } from '../../../core/ui/controls/FieldTable';
import { secretField } from '../../kit/secretField';

/** What the server keeps about the payment providers, with what the form shows where a field is missing. */
export const paymentDefaults = {
  alipay_enabled: false,
  alipay_app_id: '',
  alipay_private_key_configured: false,
  alipay_public_key: '',
  alipay_sandbox: false,
  wechat_enabled: false,
  wechat_app_id: '',
  wechat_mch_id: '',
  wechat_api_key_configured: false,
  wechat_cert_path: '',
  wechat_sandbox: false,
  airwallex_enabled: false,
  airwallex_account_id: '',
  airwallex_client_id: '',
  airwallex_api_key_configured: false,
  airwallex_webhook_sandbox_configured: false,
  airwallex_webhook_production_configured: false,
  airwallex_sandbox: false,
  airwallex_card_enabled: false,
  airwallex_applepay_enabled: false,
  airwallex_googlepay_enabled: false,
  airwallex_wechat_enabled: false,
  airwallex_alipay_enabled: false,
};

/**
 * Taken from the defaults, so a setting added there is at once a valid name here. The literals
 * widen: false becomes boolean and '' becomes string.
 */
type PaymentProviderSettings = typeof paymentDefaults;

/** What is only ever sent. An empty text keeps the secret that is stored. */
export const noSecrets = {
  alipay_private_key: '',
  wechat_api_key: '',
  airwallex_api_key: '',
  airwallex_webhook_sandbox_secret: '',
  airwallex_webhook_production_secret: '',
};

/**
 * The two sets of names don't overlap: alipay_private_key_configured is a boolean from the
 * settings, alipay_private_key is the text to send.
 */
export type PaymentForm = PaymentProviderSettings & typeof noSecrets;

export interface Provider {
  id: 'alipay' | 'wechat' | 'airwallex';
  /** What a connection test calls it. */
  name: string;
  title: string;
  /** Without it there is no connection to test. */
  account: keyof PaymentProviderSettings;
  /**
   * A function, because secret fields depend on their `_configured` flag and the webhook field on
   * the sandbox setting as well.
   */
  fields: (values: PaymentForm) => Field<keyof PaymentForm>[];
  /** The ways of paying that can be opened one by one. */
  methods?: Field<keyof PaymentForm>[];
}

/**
 * Spread behind the name of each provider's own sandbox setting. `as const` keeps kind the literal
 * 'checkbox' instead of any string.
 */
const sandbox = { label: '沙箱测试模式', kind: 'checkbox' } as const;

/**
 * The payment methods of the last entry are made from pairs: 'card' becomes
 * airwallex_card_enabled. The cast there switches off the name check, so a new pair needs a
 * matching default added by hand.
 */
export const providers: Provider[] = [
  {
    id: 'alipay',
    name: '支付宝',
    title: '💳 支付宝配置',
    account: 'alipay_app_id',
    fields: (values) => [
      { name: 'alipay_app_id', label: 'App ID', placeholder: '支付宝应用APP_ID' },
      secretField(
        {
          name: 'alipay_private_key',
          label: '应用私钥',
          kind: 'textarea',
          rows: 4,
          mono: true,
          placeholder: '应用私钥（RSA签名）',
        },
        values.alipay_private_key_configured,
      ),
      {
        name: 'alipay_public_key',
        label: '支付宝公钥',
        kind: 'textarea',
        mono: true,
        placeholder: '支付宝公钥（用于回调验签）',
      },
      { name: 'alipay_sandbox', ...sandbox },
    ],
  },
  {
    id: 'wechat',
    name: '微信支付',
    title: '💰 微信支付配置',
    account: 'wechat_mch_id',
    // The account above is the merchant number, not the App ID as with Alipay, so the App ID alone
    // doesn't make a connection to test.
    fields: (values) => [
      { name: 'wechat_app_id', label: 'App ID', placeholder: '微信应用AppID' },
      { name: 'wechat_mch_id', label: '商户号', placeholder: '微信商户号MCH_ID' },
      secretField(
        { name: 'wechat_api_key', label: 'API密钥', placeholder: '微信支付API密钥' },
        values.wechat_api_key_configured,
      ),
      {
        name: 'wechat_cert_path',
        label: '证书路径（可选）',
        placeholder: '/path/to/apiclient_cert.pem（退款时需要）',
      },
      { name: 'wechat_sandbox', ...sandbox },
    ],
  },
  {
    id: 'airwallex',
    name: 'Airwallex',
    title: '🌐 Airwallex配置',
    account: 'airwallex_account_id',
    // The webhook field follows the sandbox checkbox because that checkbox decides which of the
    // two webhook secrets it edits.
    fields: (values) => [
      {
        name: 'airwallex_account_id',
        label: '账户编号 (Account ID)',
        mono: true,
        placeholder: 'Airwallex账户编号（UUID格式）',
        hint: '格式：xxxxxxxx-xxxx-xxxx-xxxx-xxxxxxxxxxxx',
      },
      { name: 'airwallex_client_id', label: '客户端 ID (Client ID)', placeholder: 'Airwallex客户端ID' },
      secretField(
        {
          name: 'airwallex_api_key',
          label: 'API密钥 (API Key)',
          mono: true,
          placeholder: 'Airwallex API密钥',
        },
        values.airwallex_api_key_configured,
      ),
      { name: 'airwallex_sandbox', ...sandbox },
      webhookField(values),
    ],
    methods: [
      ['card', '💳 信用卡（Visa, MasterCard, American Express）'],
      ['applepay', '🍎 Apple Pay'],
      ['googlepay', '📱 Google Pay'],
      ['wechat', '💬 WeChat Pay'],
      ['alipay', '💰 Alipay'],
    ].map(([method, label]) => ({
      name: `airwallex_${method}_enabled` as keyof PaymentProviderSettings,
      label: label ?? '',
      kind: 'switch',
    })),
  },
];

/** Each environment has a secret of its own. */
function webhookField(values: PaymentForm): Field<keyof PaymentForm> {
  // The type stays 'sandbox' | 'production', which lets the compiler check both names that are put
  // together from it below.
  const environment = values.airwallex_sandbox ? 'sandbox' : 'production';
  // With airwallex_sandbox on, the field is airwallex_webhook_sandbox_secret and its flag
  // airwallex_webhook_sandbox_configured; with it off, both say production. Name, label and flag
  // have to switch together, or the form would show the state of one secret while editing the
  // other.
  return secretField(
    {
      name: `airwallex_webhook_${environment}_secret`,
      label: `Webhooks Secret — ${values.airwallex_sandbox ? '沙箱测试' : '正式环境'}`,
      placeholder: '填写此环境回调订阅的 Secret（不是 API Key）',
      hint: '沙箱和正式分别保存；留空不修改。提交后清空输入。回调验签使用当前环境的 Secret；切换正式模式前需填写正式 Secret。',
      wide: true,
    },
    values[`airwallex_webhook_${environment}_configured`],
  );
}
