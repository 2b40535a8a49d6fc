import { FormSection } from '../kit/FormSection';

/** What somebody wrote, with its line breaks; nothing where they wrote nothing. */
export const TextSection = ({ title, text }: { title: string; text: string | undefined }) =>
  text && (
    <FormSection title={title}>
      <p className="wrap-anywhere whitespace-pre-wrap">{text}</p>
    </FormSection>
  );
