import { useState } from 'react';
import { createProject, main, type ScreenProps } from '@/navigation/layouts';
import { dismissModal, setRoot, showModal } from '@/navigation/openers';
import type { SIGNUP } from '@/navigation/screens';
import { getMessage, showFailure } from '@/core/errors';
import { delay } from '@/core/utils';
import { useTopBarButton } from '@/ui/use_top_bar_button';
import { createCode, verifyCode } from '@/domain/session/calls';
import { FormPage } from '../form_page';
import { signup } from '@/domain/session/enter';
import { createTeam } from '@/domain/session/session';
import { useSubmit } from '@/ui/use_submit';
import { generateSignature } from './signature';
import { SignupEmail } from './signup_email';
import { SignupProfile } from './signup_profile';
import { SignupTeam } from './signup_team';
import { SignupVerify } from './signup_verify';

// The form comes after the team's first screen, not with it.
const FORM_DELAY_MS = 100;

/** Creates an account and its first team, one step at a time, and enters the team. */
export function SignupScreen({ componentId, step: firstStep = 'email' }: ScreenProps<typeof SIGNUP>) {
  const { loading, submit } = useSubmit();
  const [step, setStep] = useState(firstStep);
  const [email, setEmail] = useState('');
  const [code, setCode] = useState('');
  const [errorMessage, setErrorMessage] = useState<string>();
  useTopBarButton(componentId, 'dismiss', () => dismissModal(componentId));

  /** For the steps that say in their own place what went wrong. */
  const runQuietly = (send: () => Promise<unknown>) => {
    setErrorMessage(undefined);
    submit(send, (error) => setErrorMessage(getMessage(error)));
  };

  const sendCode = (address: string) =>
    runQuietly(async () => {
      await createCode({ email: address, device_code: generateSignature('POST', '/verify') });
      setEmail(address);
      setStep('verify');
    });

  const checkCode = (entered: string) =>
    runQuietly(async () => {
      await verifyCode(entered, email);
      setCode(entered);
      setStep('profile');
    });

  const createAccount = (profile: { name: string; password: string }) =>
    submit(async () => {
      await signup({ email, code, ...profile });
      setStep('team');
    }, showFailure);

  const createFirstTeam = (team: { url: string; name: string }) =>
    submit(async () => {
      await createTeam({ ...team, signup: true });
      setRoot(main());
      await delay(FORM_DELAY_MS);
      showModal(createProject());
    }, showFailure);

  return (
    <FormPage>
      {step === 'email' && <SignupEmail busy={loading} errorMessage={errorMessage} onSubmit={sendCode} />}
      {step === 'verify' && (
        <SignupVerify busy={loading} errorMessage={errorMessage} email={email} onSubmit={checkCode} />
      )}
      {step === 'profile' && <SignupProfile busy={loading} email={email} onSubmit={createAccount} />}
      {step === 'team' && <SignupTeam busy={loading} onSubmit={createFirstTeam} />}
    </FormPage>
  );
}
