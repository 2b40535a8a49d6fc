/*
 * Describes the dashboard's sections as data: what each is called and which component draws it.
 * The account, language and device panels are imported directly and arrive with this module, while
 * the other four go through onDemand, so their code is fetched by a dynamic import.
 */
import {
  ChartColumn,
  Gift,
  Globe,
  type LucideIcon,
  Smartphone,
  UserRound,
  WalletMinimal,
} from 'lucide-react';
import type { ComponentType } from 'react';
import type { TextPair } from '../../core/session/texts';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { onDemand } from '../../core/ui/loading/onDemand';
import { AccountSummary } from './AccountSummary';
import type { SectionProps } from './availability';
import { Devices } from './Devices';
import { LanguageChoice } from './LanguageChoice';

interface Section {
  /**
   * Has to be unique. sectionAddress.ts spells out 'account' as the fallback and 'ezu' as the
   * section with its own path, so those two can't be renamed here alone.
   */
  key: string;
  label: TextPair;
  /** Without an icon the assistant's picture stands there. */
  Icon?: LucideIcon;
  /**
   * Gets the same props whichever section it is; a panel that needs none of them fits as well.
   */
  Panel: ComponentType<SectionProps>;
  /** The panel is a page as well, and brings its heading. */
  hasHeading?: boolean;
}

/**
 * Shared by the panels that are loaded on demand.
 */
const loading = () => <LoadingLine />;

/** The sections of the dashboard, in their order. */
export const consoleSections: Section[] = [
  { key: 'account', label: ['My account', '我的账户'], Icon: UserRound, Panel: AccountSummary },
  {
    key: 'ezu',
    label: ['My Weni', '我的 Weni'],
    Panel: onDemand(() => import('./MyEzu'), 'MyEzu', { loading }),
  },
  {
    key: 'usage',
    label: ['Plans & usage', '套餐与用量'],
    Icon: ChartColumn,
    Panel: onDemand(() => import('./KovaloUsage'), 'KovaloUsage', { loading }),
  },
  {
    key: 'wallet',
    label: ['Wallet', '钱包'],
    Icon: WalletMinimal,
    Panel: onDemand(() => import('../../wallet/Wallet'), 'Wallet', { loading }),
    hasHeading: true,
  },
  {
    key: 'invite',
    label: ['Invitations', '邀请'],
    Icon: Gift,
    Panel: onDemand(() => import('../../wallet/invitations/Invite'), 'Invite', { loading }),
  },
  { key: 'general', label: ['Language & General', '语言与常规'], Icon: Globe, Panel: LanguageChoice },
  { key: 'devices', label: ['Logged-in devices', '已登录设备'], Icon: Smartphone, Panel: Devices },
];
