/*
 * Describes the billing part of a card form as data, and reads the filled form back into one
 * object. The lists give ids, labels in two languages and autofill hints, while billingOf looks
 * the inputs up by those same ids, so an id changed in a list has to change there as well.
 */
import type { TextPair } from '../../core/session/texts';

export interface BillingField {
  id: string;
  label: TextPair;
  placeholder?: TextPair;
  type?: 'email';
  autoComplete: string;
}

/** Who pays. */
export const holderFields: BillingField[] = [
  {
    id: 'awx-cardholder-name',
    label: ['Cardholder name', '持卡人姓名'],
    placeholder: ['Name on card', '卡面姓名'],
    autoComplete: 'cc-name',
  },
  {
    id: 'awx-email',
    label: ['Email', '邮箱'],
    placeholder: ['Email address', '邮箱地址'],
    type: 'email',
    autoComplete: 'email',
  },
];

export const addressFields: BillingField[] = [
  { id: 'awx-street', label: ['Street address', '街道地址'], autoComplete: 'billing street-address' },
  { id: 'awx-city', label: ['City', '城市'], autoComplete: 'billing address-level2' },
  { id: 'awx-state', label: ['State / Province', '州 / 省'], autoComplete: 'billing address-level1' },
  { id: 'awx-postcode', label: ['Postcode', '邮编'], autoComplete: 'billing postal-code' },
];

/**
 * Each row is flat: the code first, then both names, so that `[code, ...name]` takes it apart into
 * a code and a TextPair.
 */
export const countries: [code: string, ...name: TextPair][] = [
  ['CN', 'China (CN)', '中国（CN）'],
  ['US', 'United States (US)', '美国（US）'],
  ['HK', 'Hong Kong (HK)', '中国香港（HK）'],
  ['TW', 'Taiwan (TW)', '中国台湾（TW）'],
  ['JP', 'Japan (JP)', '日本（JP）'],
  ['KR', 'South Korea (KR)', '韩国（KR）'],
  ['SG', 'Singapore (SG)', '新加坡（SG）'],
  ['GB', 'United Kingdom (GB)', '英国（GB）'],
  ['DE', 'Germany (DE)', '德国（DE）'],
  ['FR', 'France (FR)', '法国（FR）'],
  ['AU', 'Australia (AU)', '澳大利亚（AU）'],
  ['CA', 'Canada (CA)', '加拿大（CA）'],
];

/** The details as they stand in the form, in the provider's words. */
export function billingOf({ elements }: HTMLFormElement) {
  // A control that is not in the form comes back as null, and reading its value throws. The form
  // therefore needs awx-country too, which neither list holds.
  const typed = (name: string) => (elements.namedItem(`awx-${name}`) as HTMLInputElement).value;
  // The whole name goes into first_name. An empty name becomes "User" and an empty country "CN";
  // the other details go out as typed, even when empty.
  return {
    first_name: typed('cardholder-name') || 'User',
    last_name: '',
    email: typed('email'),
    address: {
      country_code: typed('country') || 'CN',
      city: typed('city'),
      postcode: typed('postcode'),
      state: typed('state'),
      street: typed('street'),
    },
  };
}
