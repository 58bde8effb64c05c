import { closeCard, OrrinMobile } from '../../../application';
import { closing } from '../../../application/navigation/closing';

/** Going back closes a card first: a chooser is part of the battle, and cards lie above that. */
export function closeOnBack(soft_context: string, chooser: { close(): void }): void {
  const goBack = () => {
    if (closeCard()) closeOnBack(soft_context, chooser);
    else chooser.close();
  };
  OrrinMobile.setSoftContext(soft_context, closing(chooser, goBack));
}
