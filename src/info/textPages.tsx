/*
 * Binds each text page to its entry in kovaloInformation, whose fields KovaloInfoPage receives as
 * props; the components keep no state.
 */
import { KovaloInfoPage } from './KovaloInfoPage';
import { kovaloInformation } from './kovaloInformation';

export const GuidePage = () => <KovaloInfoPage {...kovaloInformation.guide} />;
export const TermsPage = () => <KovaloInfoPage {...kovaloInformation.terms} />;
export const PrivacyPage = () => <KovaloInfoPage {...kovaloInformation.privacy} />;
export const CookiesPage = () => <KovaloInfoPage {...kovaloInformation.cookies} />;
